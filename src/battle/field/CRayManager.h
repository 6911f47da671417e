// Lets those who hit something with a ray in a frame agree on one of them: the highest priority, and of those
// the nearest. No scene of the game uses it yet.
#pragma once

#include "engine/Callback.h"
#include "engine/Component.h"
#include "engine/Newest.h"

#include <vector>

class CRayManager : public engine::Component {
public:
    using onRaycastCB = engine::Callback<void(int)>;

    // The first one; none before it woke.
    static CRayManager* I() { return engine::Newest<CRayManager>::get(); }

    // The winner's callback gets its parameter at the end of the frame.
    void AddRayHit(float distance, int priority, onRaycastCB callback, int userParam);

    void created() override;
    void lateFrame() override;
    REFLECT(CRayManager)

private:
    struct RayHit {
        float distance = 0;
        int priority = 0;
        onRaycastCB callback;
        int userParam = 0;
    };
    std::vector<RayHit> m_RayhitList;
};
