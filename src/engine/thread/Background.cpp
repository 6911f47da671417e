/*
 * Runs each job on a thread of its own and carries its end back through a locked queue, which
 * deliver() empties on the main thread. A job stays in the list until its posted call erases it; a
 * list keeps the other iterators valid meanwhile.
 */
#include "engine/thread/Background.h"

#include <atomic>
#include <list>
#include <mutex>
#include <thread>
#include <vector>

namespace engine::Background {
namespace {

std::atomic<int> busy;
bool delivers = true;

struct Post {
    std::mutex mutex;
    std::vector<std::function<void()>> calls;
};
Post& postBox() {
    static Post& box = *new Post; // threads still post while the program ends
    return box;
}

struct Job {
    std::function<void()> work;
    Callback<void()> done; // made and dropped on the main thread, like all callbacks
    Busy busy;
    std::jthread thread;
};
std::list<Job>& jobs() {
    static std::list<Job> all;
    return all;
}

} // namespace

Busy::Busy() {
    ++busy;
}
Busy::~Busy() {
    --busy;
}

bool isBusy() {
    return busy > 0;
}

void run(std::function<void()> work, Callback<void()> done) {
    auto& all = jobs();
    const auto job = all.emplace(all.end());
    job->work = std::move(work);
    job->done = std::move(done);
    job->thread = std::jthread([job] {
        guarded("background work", job->work);
        post([job] {
            // Copied first, since erasing destroys the job and joins its thread, which by then has
            // only post() to return from.
            const Callback<void()> done = job->done;
            jobs().erase(job);
            done();
        });
    });
}

void post(std::function<void()> call) {
    const std::lock_guard lock(postBox().mutex);
    postBox().calls.push_back(std::move(call));
}

void deliver() {
    if (!delivers) return;
    std::vector<std::function<void()>> calls;
    {
        const std::lock_guard lock(postBox().mutex);
        // Swapped out so that the calls run without the lock: one may post again, and that waits
        // for the next deliver().
        calls.swap(postBox().calls);
    }
    for (const auto& call : calls) guarded("delivery", call);
}

void stopDelivering() {
    delivers = false;
}

} // namespace engine::Background
