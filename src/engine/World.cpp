/*
 * Drives the object tree frame by frame through one shared set of lists, created at first use.
 * Components join by enter and enterRoutines, doomed objects by destroyAtFrameEnd, and frame()
 * works through them in a fixed order: starts, frame hooks, routines, late hooks, destruction.
 * Dead components leave the lists just before Living::sweep. Start, frame, late and pause hooks
 * run through guard, so an exception in one is logged and the others still run.
 */
#include "engine/World.h"

#include "engine/Time.h"
#include "engine/thread/Background.h"

#include <algorithm>

namespace engine {
namespace {

// Lists grow while loops run over them, so all loops go by index. Destroyed components are taken out before
// their memory is freed.
struct Lists {
    std::vector<Component*> toStart, frame, lateFrame, routines;
    std::vector<Ref<Object>> toDestroy;
    Object* root = nullptr;
    Ref<Object> home;
};

Lists& lists() {
    static Lists all;
    return all;
}

void removeDead(std::vector<Component*>& list) {
    std::erase_if(list, [](const Component* component) { return !component->isAlive(); });
}

} // namespace

Object& World::root() {
    auto& all = lists();
    if (!all.root) {
        all.root = new Object("");
        // Set by hand: the root is the top, so there is no parent from which it could get this.
        all.root->activeInTree_ = true;
    }
    return *all.root;
}

Object& World::home() {
    // Falls back to the root when no home was set or the one that was set is gone.
    Object* home = lists().home.get();
    return home ? *home : root();
}

void World::setHome(Object& scene) {
    lists().home = &scene;
}

// Without a start hook a component counts as started at once, because runHook passes over those
// whose started_ is false. The lists don't look for duplicates: a component that entered twice
// would have its hooks run twice a frame.
void World::enter(Component& component) {
    auto& all = lists();
    if (component.hooks_ & detail::Start)
        all.toStart.push_back(&component);
    else
        component.started_ = true;
    if (component.hooks_ & detail::Frame) all.frame.push_back(&component);
    if (component.hooks_ & detail::LateFrame) all.lateFrame.push_back(&component);
}

void World::enterRoutines(Component& component) {
    lists().routines.push_back(&component);
}

void World::destroyAtFrameEnd(Object& object) {
    lists().toDestroy.emplace_back(&object);
}

void World::frame(float seconds) {
    Time::advance(seconds);
    Background::deliver();
    auto& all = lists();

    // A start may bring further components; they start in this frame too.
    for (size_t i = 0; i < all.toStart.size(); ++i) {
        Component* const component = all.toStart[i];
        // One that isn't running now stays in the list and gets its start in a later frame.
        if (!component->isRunning()) continue;
        // Set before the call, so a start that throws is not tried again in the next frame.
        component->started_ = true;
        guard(*component, "start", [&] { component->start(); });
    }
    std::erase_if(all.toStart, [](const Component* each) { return each->started_ || !each->isAlive(); });

    const auto runHook = [](const std::vector<Component*>& list, std::string_view name,
                             void (Component::*hook)()) {
        const size_t count = list.size(); // what joins now waits for the next frame
        for (size_t i = 0; i < count; ++i) {
            Component* const component = list[i];
            if (component->started_ && component->isRunning())
                guard(*component, name, [&] { (component->*hook)(); });
        }
    };
    runHook(all.frame, "frame", &Component::frame);

    const size_t withRoutines = all.routines.size();
    for (size_t i = 0; i < withRoutines; ++i) all.routines[i]->stepRoutines();
    // The test also writes isStepped_ for each component. One without routines leaves the list
    // here and has to enter again when it gets new ones.
    std::erase_if(
        all.routines, [](Component* each) { return !(each->isStepped_ = !each->routines_.empty()); });

    runHook(all.lateFrame, "lateFrame", &Component::lateFrame);

    // The size is read anew at each step, so objects that are added by a destroy() still go in
    // this frame. A Ref whose object is already gone gives null and is passed over.
    for (size_t i = 0; i < all.toDestroy.size(); ++i)
        if (Object* object = all.toDestroy[i].get()) object->destroy();
    all.toDestroy.clear();

    if (Living::deadCount() > 0) {
        // Routines may hold callbacks, and so the memory of their own component.
        for (size_t i = 0; i < all.routines.size(); ++i)
            if (!all.routines[i]->isAlive()) all.routines[i]->stepRoutines();
        removeDead(all.toStart);
        removeDead(all.frame);
        removeDead(all.lateFrame);
        removeDead(all.routines);
        Living::sweep();
    }
}

// For a component of type Door that fails in its frame hook, the log line is the object's path
// followed by ", Door.frame".
void World::logCaughtIn(const Component& component, std::string_view what) {
    const ComponentType* type = ComponentType::of(component);
    const std::string name = type ? type->name : "component";
    logCaught(component.object().path() + ", " + name + "." + std::string(what));
}

void World::pause(bool paused) {
    // The paused hook of one component may destroy another further on, hence the test at each
    // step.
    for (Component* component : root().allBelow<Component>())
        if (component->isAlive()) guard(*component, "paused", [&] { component->paused(paused); });
}

void World::clear() {
    root().destroyChildren();
    // A whole frame of zero seconds, so that what was destroyed is swept now and not at the next
    // regular frame. The root itself stays.
    frame(0);
}

} // namespace engine
