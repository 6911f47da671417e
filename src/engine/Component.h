// A part of an object that gives it a behaviour. The engine calls its hooks in this order:
//
//   created    once, inside the call that first makes its object active
//   shown      each time its object becomes active; the first time right after created
//   start      once, before the first frame in which its object is active
//   frame      every frame
//   lateFrame  every frame, after the frame hooks and routines of all components
//   hidden     each time its object goes inactive, and before destroyed
//   destroyed  once, if it was ever created
//
// While its object is inactive, a component gets only destroyed, and none at all if it never was active. A hook
// that throws is logged, and the frame goes on.
#pragma once

#include "engine/Callback.h"
#include "engine/Ref.h"
#include "engine/Routine.h"

#include <any>
#include <concepts>
#include <cstdint>
#include <list>

namespace engine {

class Object;

// A value that travels with a message or a handler: none, a number, a flag, a text, or whatever the receiver
// expects.
using Value = std::any;

class Component : public Living {
public:
    virtual void created() {}
    virtual void shown() {}
    virtual void start() {}
    virtual void frame() {}
    virtual void lateFrame() {}
    virtual void hidden() {}
    virtual void destroyed() {}
    // The app went to the background, or came back; inactive objects hear of it too.
    virtual void paused(bool) {}

    // The object that carries it; still there, though destroyed, while a callback of this component runs.
    Object& object() const { return *object_; }

    // A disabled component gets no start, frame and lateFrame; everything else goes on.
    bool isEnabled() const { return enabled_; }
    void setEnabled(bool enabled);

    // Enabled, on an object that is active in the tree.
    bool isRunning() const;

    // Starts a routine: its first part runs now. Does nothing while the object is inactive.
    void run(Routine routine);
    // Those that run now; what is started afterwards goes on.
    void stopRoutines();

    // A callback that this component owns, whatever its arguments:
    //
    //     CNetwork::I()->DeleteFriend(id, then([this](int result) { ... }));
    template <class Call>
    OwnedCall<std::decay_t<Call>> then(Call&& call) {
        return {this, std::forward<Call>(call)};
    }

    // Destroys this component alone.
    void destroy();

    // How the renderer uses it; None: not at all.
    enum class Role : uint8_t { None, Drawable, Canvas, CanvasGroup, Clip, Camera };
    Role role() const { return role_; }

    // Unique for the whole run.
    int instanceId() const { return id_; }

    using ReflectedSelf = void; // the end of REFLECT's line of bases

protected:
    Component() = default;
    explicit Component(Role role) : role_(role) {}
    ~Component() override;

private:
    friend class Object;
    friend class World;

    struct Running {
        Routine routine;
        bool isOver = false;
    };

    void show();
    void hide();
    void stepRoutines();
    void end();

    Object* object_ = nullptr; // pinned below, so it outlives this
    Pin<Living> objectMemory_;
    std::list<Running> routines_;
    const int id_ = nextId();
    const Role role_ = Role::None;
    uint8_t hooks_ = 0; // which of start, frame and lateFrame the class has
    bool enabled_ = true;
    bool created_ = false;
    bool shown_ = false;
    bool started_ = false;
    bool isEnding_ = false;
    bool isStepped_ = false; // the world's list of those with routines has it

    static int nextId();
};

namespace detail {

enum Hook : uint8_t { Start = 1, Frame = 2, LateFrame = 4 };

// Which hooks a class has of its own; the frame skips the others.
template <class Class>
constexpr uint8_t hooksOf() {
    using Plain = void (Component::*)();
    constexpr bool noStart = requires {
        requires std::same_as<decltype(&Class::start), Plain>;
    };
    constexpr bool noFrame = requires {
        requires std::same_as<decltype(&Class::frame), Plain>;
    };
    constexpr bool noLate = requires {
        requires std::same_as<decltype(&Class::lateFrame), Plain>;
    };
    return (noStart ? 0 : Start) | (noFrame ? 0 : Frame) | (noLate ? 0 : LateFrame);
}

} // namespace detail
} // namespace engine

#include "engine/Object.h"
