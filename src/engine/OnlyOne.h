// For managers that exist once and outlive every scene. They stand in a scene file like any other component;
// when that scene is loaded again, the newcomer goes and the first one stays.
//
//     CSave* CSave::I() { return engine::OnlyOne<CSave>::get(); }
//     void CSave::created() {
//         if (!engine::OnlyOne<CSave>::claim(*this)) return;
#pragma once

#include "engine/scene/Scenes.h"

namespace engine {

template <class T>
class OnlyOne {
public:
    static T* get() { return one_.get(); }

    static bool claim(T& component) {
        if (one_) {
            component.object().destroy();
            return false;
        }
        one_ = &component;
        Scenes::keep(component.object());
        return true;
    }

private:
    static inline Ref<T> one_;
};

} // namespace engine
