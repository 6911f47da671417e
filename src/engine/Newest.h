// For components that others ask for by their class: the newest one answers. A scene brings its own, while that
// of the scene before may still be there for some frames.
//
//     static CFriendUI* I() { return engine::Newest<CFriendUI>::get(); }
//     void CFriendUI::created() {
//         engine::Newest<CFriendUI>::set(*this);
#pragma once

#include "engine/Ref.h"

namespace engine {

template <class T>
class Newest {
public:
    // None before the first one, and none once the newest is destroyed, even if an older one is still there.
    static T* get() { return newest_.get(); }

    static void set(T& component) { newest_ = &component; }

private:
    static inline Ref<T> newest_;
};

} // namespace engine
