#include "engine/Component.h"

#include "engine/World.h"

namespace engine {

int Component::nextId() {
    static int last = 0;
    return ++last;
}

void Component::setEnabled(bool enabled) {
    if (enabled_ == enabled) return;
    enabled_ = enabled;
    ++World::treeChanges;
}

bool Component::isRunning() const {
    return enabled_ && isAlive() && object_->isActive();
}

void Component::run(Routine routine) {
    if (!isAlive() || !object_->isActive()) return;
    if (routines_.empty()) World::enterRoutines(*this);
    // It stands in the list while its first part runs, which may end it by hiding the object.
    routines_.push_back(std::move(routine));
    Routine& running = routines_.back();
    guarded("routine", [&] { running.step(); });
}

void Component::stopRoutines() {
    stopRoutines_ = true;
}

void Component::stepRoutines() {
    // A routine that stops them all is one of them, so they go after the walk.
    const size_t count = routines_.size();
    auto routine = routines_.begin();
    for (size_t i = 0; i < count && !stopRoutines_; ++i) {
        guarded("routine", [&] { routine->step(); });
        if (routine->isDone())
            routine = routines_.erase(routine);
        else
            ++routine;
    }
    if (!isAlive() || !object_->isActive()) stopRoutines_ = true;
    if (stopRoutines_) routines_.clear();
    stopRoutines_ = false;
}

void Component::end() {
    if (!isAlive()) return;
    stopRoutines();
    if (created_) {
        if (object_->isActive()) guarded("hidden", [&] { hidden(); });
        guarded("destroyed", [&] { destroyed(); });
    }
    die();
}

void Component::destroy() {
    if (!isAlive()) return;
    end();
    object_->detach(*this);
}

} // namespace engine
