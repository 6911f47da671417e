/*
 * Rewrites the label on each frame from the time gone, adding a dot every 0.3 seconds and starting
 * again after three.
 */
#include "battle/view/EnemyAITextRoutine.h"

#include "engine/Time.h"
#include "engine/text/TextMesh.h"

void EnemyAITextRoutine::frame() {
    // At t = 0.65 the division gives 2, so three dots are shown; at 0.95 it gives 3, and 3 % 3
    // leads back to one.
    const int dots = 1 + int(t / 0.3f) % 3;
    if (auto* const label = object().get<engine::TextMesh>())
        label->text = "Enemy is thinking" + std::string(size_t(dots), '.');
    t += engine::Time::frameStep();
}
