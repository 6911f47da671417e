#include "battle/view/EnemyAITextRoutine.h"

#include "battle/rules/ToCome.h"

void EnemyAITextRoutine::frame() {
    toCome();
}
