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
    if (!isStepped_) World::enterRoutines(*this);
    isStepped_ = true;
    // It stands in the list while its first part runs, which may end it by hiding the object.
    Running& running = routines_.emplace_back(Running{std::move(routine)});
    running.isOver |= !World::guard(*this, "routine", [&] { running.routine.step(); });
}

void Component::stopRoutines() {
    for (Running& each : routines_) each.isOver = true;
}

void Component::stepRoutines() {
    // Routines that start meanwhile have run their first part already. Those that end are taken out after the
    // loop, since a routine may stop itself and others.
    size_t left = routines_.size();
    for (auto each = routines_.begin(); left > 0; ++each, --left)
        if (!each->isOver) each->isOver |= !World::guard(*this, "routine", [&] { each->routine.step(); });
    std::erase_if(routines_, [](const Running& each) { return each.isOver || each.routine.isDone(); });
}

void Component::show() {
    if (!created_) {
        created_ = true;
        World::enter(*this);
        World::guard(*this, "created", [&] { created(); });
    }
    // That hook may have hidden the object again, or shown it already.
    if (shown_ || !isAlive() || !object_->isActive()) return;
    shown_ = true;
    World::guard(*this, "shown", [&] { shown(); });
}

void Component::hide() {
    stopRoutines();
    if (std::exchange(shown_, false)) World::guard(*this, "hidden", [&] { hidden(); });
}

void Component::end() {
    if (!isAlive() || isEnding_) return;
    isEnding_ = true; // its hooks may destroy it once more
    hide();
    if (created_) World::guard(*this, "destroyed", [&] { destroyed(); });
    stopRoutines();
    die();
}

void Component::destroy() {
    if (!isAlive() || isEnding_) return;
    end();
    object_->detach(*this);
}

Component::~Component() {
    if (object_) std::erase(object_->components_, this); // one that was added to a destroyed object
}

} // namespace engine
