#include "unit/skills/SkillChanges.h"

#include "net/CNetwork.h"
#include "shell/overlay/UnderLoading.h"
#include "state/CSave.h"

void saveChangedSkills(engine::Callback<void()> saved) {
    CSave& save = *CSave::I();
    if (!save.IsCardSkillChanged()) return saved();
    const CSave::Cards changed = save.GetSkillChangedCardList();
    if (changed.empty()) {
        save.ResetCardListForSkillChange(); // a reply has replaced them
        return saved();
    }
    CNetwork::I()->ChangeSkillAtOnce(
        changed.front().get(), underLoading(CNetwork::Done(engine::nobody, [saved](int) { saved(); })));
}
