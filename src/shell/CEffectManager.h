// Plays short effects. None runs yet: what toolkit nodes ask of it is here, and I() answers none.
#pragma once

#include "engine/Callback.h"
#include "engine/Math.h"
#include "engine/draw/Texture.h"

#include <map>
#include <string>

class CEffectManager {
public:
    enum E { NUM = 47 };
    using onEffectEndCallback = engine::Callback<void(int)>;
    using Vec3 = engine::Vec3;

    static CEffectManager* I() { return nullptr; }

    // Once. Each answers the effect's id; a missing effect calls back at once with 0.
    int shotEffect(E, Vec3, Vec3, int, onEffectEndCallback ended) { return missing(ended); }
    int shotEffect(const std::string&, const std::string&, Vec3, Vec3, int, onEffectEndCallback ended, int) {
        return missing(ended);
    }
    int shotEffect(const std::string&, const std::string&, const std::string&, Vec3, Vec3,
                   onEffectEndCallback ended) {
        return missing(ended);
    }

    // Until it is hidden.
    int showEffect(E, Vec3, int, onEffectEndCallback ended = {}) { return missing(ended); }
    int showEffect(const std::string&, const std::string&, Vec3, int, onEffectEndCallback ended = {}) {
        return missing(ended);
    }
    int showEffect(const std::string&, const std::string&, Vec3, const std::string&,
                   onEffectEndCallback ended = {}) {
        return missing(ended);
    }
    void hideEffect(int, bool) {}
    void setSwapImage(int, std::map<int, engine::TexturePtr>) {}

    void setOnTouch(engine::Callback<void()>) {}
    void setOffTouch() {}

private:
    static int missing(const onEffectEndCallback& ended) {
        ended(0);
        return 0;
    }
};
