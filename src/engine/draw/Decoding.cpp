#include "engine/draw/Decoding.h"

#include "engine/thread/Background.h"

#include <SDL.h>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>
#include <thread>
#include <vector>

namespace engine {

class Decoder {
public:
    // Lives as long as the program: its threads wait for work until the very end.
    static Decoder& get() {
        static Decoder& decoder = *new Decoder;
        return decoder;
    }

    // To wake a thread takes the main one longer than much of its own work: it wakes one for many pictures, and
    // that one wakes the next.
    void add(Decoding& work) {
        std::unique_lock lock(mutex_);
        const bool isFirst = waiting_.empty();
        waiting_.push_back(&work);
        while (threads_.size() < threadCount) threads_.emplace_back([this] { run(); });
        noteBusy();
        lock.unlock();
        if (isFirst) toDo_.notify_one();
    }

    Surface take(Decoding& work) {
        std::unique_lock lock(mutex_);
        const bool isHere = end(work, lock);
        Surface surface = std::move(work.surface_);
        lock.unlock();
        if (isHere) return work.decode_();
        if (const auto failure = std::exchange(work.failure_, nullptr)) std::rethrow_exception(failure);
        return surface;
    }

    void drop(Decoding& work) {
        std::unique_lock lock(mutex_);
        end(work, lock);
    }

    bool isUnderWay(const Decoding& work) {
        const std::lock_guard lock(mutex_);
        return work.state_ < Decoding::State::Done && busy_;
    }
    bool isBusy() {
        const std::lock_guard lock(mutex_);
        return busy_.has_value();
    }

private:
    using State = Decoding::State;
    static constexpr size_t threadCount = 4;
    static constexpr size_t mostAhead = 32 << 20; // bytes that nobody has taken yet

    // SDL finds out what the processor can do when it is first asked. Two threads that ask at once can leave
    // it with a part of the answer, and then it converts no sound until the program ends.
    Decoder() { SDL_HasSSE2(); }

    // Returns whether it had not begun.
    bool end(Decoding& work, std::unique_lock<std::mutex>& lock) {
        ended_.wait(lock, [&] { return work.state_ != State::Running; });
        const State before = std::exchange(work.state_, State::Taken);
        if (before == State::Waiting) std::erase(waiting_, &work);
        if (std::erase(untaken_, &work) > 0) ahead_ -= work.bytes_;
        noteBusy();
        return before == State::Waiting;
    }

    // For it the oldest may be forgotten.
    void keep(Decoding& work) {
        if (work.bytes_ == 0) return;
        untaken_.push_back(&work);
        ahead_ += work.bytes_;
        while (ahead_ > mostAhead && untaken_.size() > 1) {
            Decoding& oldest = *untaken_.front();
            untaken_.pop_front();
            ahead_ -= oldest.bytes_;
            oldest.state_ = State::Taken;
            oldest.surface_ = nullptr;
        }
    }

    void noteBusy() {
        const bool isBusy = running_ > 0 || !waiting_.empty();
        if (isBusy && !busy_) busy_.emplace();
        if (!isBusy) busy_.reset();
    }

    void run() {
        std::unique_lock lock(mutex_);
        while (true) {
            toDo_.wait(lock, [this] { return !waiting_.empty(); });
            Decoding& work = *waiting_.front();
            waiting_.pop_front();
            work.state_ = State::Running;
            ++running_;
            const bool hasMore = !waiting_.empty();
            lock.unlock();
            if (hasMore) toDo_.notify_one();
            try {
                work.surface_ = work.decode_();
            } catch (...) {
                work.failure_ = std::current_exception();
            }
            lock.lock();
            work.state_ = State::Done;
            --running_;
            keep(work);
            noteBusy();
            ended_.notify_all();
        }
    }

    std::mutex mutex_;
    std::condition_variable toDo_, ended_;
    std::deque<Decoding*> waiting_, untaken_;
    size_t ahead_ = 0;
    int running_ = 0;
    std::optional<Background::Busy> busy_;
    std::vector<std::thread> threads_;
};

Decoding::Decoding(std::function<Surface()> decode, size_t bytes)
    : decode_(std::move(decode)), bytes_(bytes) {
    Decoder::get().add(*this);
}

Decoding::~Decoding() {
    Decoder::get().drop(*this);
}

Surface Decoding::take() {
    return Decoder::get().take(*this);
}

bool Decoding::isUnderWay() const {
    return Decoder::get().isUnderWay(*this);
}

bool Decoding::areUnderWay() {
    return Decoder::get().isBusy();
}

} // namespace engine
