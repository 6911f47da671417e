#include "Faults.h"
#include <fstream>
#include <sstream>

using namespace std;

bool Faults::order(const string& line) {
    lock_guard guard(lock_);
    istringstream words(line);
    string kind;
    words >> kind;
    if (kind == "fail") {
        int status = 0, count = 1;
        if (!(words >> status)) return false;
        words >> count;
        ahead_.insert(ahead_.end(), count, Fault{.status = status});
    } else if (kind == "drop" || kind == "lose") {
        int count = 1;
        words >> count;
        ahead_.insert(ahead_.end(), count, Fault{.drop = kind == "drop", .lose = kind == "lose"});
    } else if (kind == "delay") {
        int milliseconds = 0;
        if (!(words >> milliseconds)) return false;
        delay_ = chrono::milliseconds(milliseconds);
    } else if (kind == "reply") {
        string path, file;
        words >> path >> file;
        ifstream content(file, ios::binary);
        if (!content) return false;
        stringstream text;
        text << content.rdbuf();
        answers_[path].push_back(text.str());
    } else if (kind == "unlucky") {
        unlucky_ = true;
    } else if (kind == "clear") {
        ahead_.clear(), answers_.clear();
        delay_ = {};
        unlucky_ = false;
    } else
        return false;
    return true;
}

bool Faults::isUnlucky() {
    lock_guard guard(lock_);
    return unlucky_;
}

Faults::Fault Faults::next(const string& path) {
    lock_guard guard(lock_);
    Fault fault;
    if (!ahead_.empty()) {
        fault = ahead_.front();
        ahead_.pop_front();
    } else if (auto& waiting = answers_[path]; !waiting.empty()) {
        fault.answer = waiting.front();
        waiting.pop_front();
    }
    fault.delay = delay_;
    return fault;
}
