// What the manager of each inner screen hears when the screen is entered and left. `Before` comes before the
// slide, `After` when it is over. A screen may hear of its first entering before its object was ever active.
#pragma once

class IInnerManagerReciever {
public:
    virtual ~IInnerManagerReciever() = default;
    virtual void onSceneActiveAfter() {}
    virtual void onSceneActiveBefore() {}
    virtual void onSceneDeactiveAfter() {}
    virtual void onSceneDeactiveBefore() {}
};
