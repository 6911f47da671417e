#include "unit/skills/SkillChanges.h"

#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/overlay/UnderLoading.h"
#include "state/CSave.h"

// One request for each unit, all at once: an app in the background has no frames in which one could follow
// another.
void saveChangedSkills(engine::Callback<void()> saved) {
    CSave& save = *CSave::I();
    if (!save.IsCardSkillChanged()) return saved();
    const CSave::Cards changed = save.GetSkillChangedCardList();
    if (changed.empty()) {
        save.ResetCardListForSkillChange(); // all have been sent
        return saved();
    }
    const auto unanswered = std::make_shared<size_t>(changed.size());
    for (const auto& card : changed) {
        const auto answered = [saved, unanswered, id = card->id](int result) {
            // Without a usable answer it stays marked for the next attempt.
            if (const auto sent = CSave::I()->getCardData(id); sent && isFromServer(result))
                sent->isSkillChanged = false;
            if (--*unanswered == 0) saved();
        };
        CNetwork::I()->ChangeSkillAtOnce(card.get(), underLoading(CNetwork::Done(engine::nobody, answered)));
    }
}
