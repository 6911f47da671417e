// The tree of all objects, and the frame that runs through it.
#pragma once

#include "engine/Object.h"

namespace engine {

class World {
public:
    // The top of the tree. Its children are the loaded scenes.
    static Object& root();

    // Where objects without a parent go: the active scene's object, at first the root.
    static Object& home();
    static void setHome(Object& scene);

    // One frame of so many seconds: starts, frame hooks, routines, late hooks; then what was destroyed is
    // freed.
    static void frame(float seconds);

    // Counts the changes of the tree itself: objects and components that are added, removed, switched on or
    // off, or moved within it.
    static inline uint32_t treeChanges = 0;

    // Tells every component that the app went to the background or came back.
    static void pause(bool paused);

    // Destroys everything.
    static void clear();

private:
    friend class Component;
    friend class Object;

    // Components that have something to do in frames enter here when they are first active.
    static void enter(Component& component);
    static void enterRoutines(Component& component);
    static void destroyAtFrameEnd(Object& object);

    // The failure guard of hooks and routines: the log names the component. Returns whether the step came
    // through.
    template <class Step>
    static bool guard(const Component& component, std::string_view what, Step&& step) {
        try {
            step();
            return true;
        } catch (...) {
            logCaughtIn(component, what);
            return false;
        }
    }
    static void logCaughtIn(const Component& component, std::string_view what);
};

} // namespace engine
