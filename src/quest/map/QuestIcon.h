// A quest on its map: the chapter's title, how much of it is done at each difficulty, and a mark on the one
// that comes next.
#pragma once

#include "engine/draw/Sprite.h"
#include "toolkit/action/Action.h"

class QuestIcon : public Vel::Action {
public:
    void SetMidmapIcon(const std::string& questId);
    void UpdateIcon() { SetMidmapIcon(m_questId); }

    engine::SpritePtr ProgressNormalComplete, ProgressHardComplete, ProgressExtraComplete;
    std::vector<engine::SpritePtr> Numbers; // the digits
    engine::Ref<engine::Object> Title, Piece, Progress;

    REFLECT(QuestIcon, ProgressNormalComplete, ProgressHardComplete, ProgressExtraComplete, Numbers, Title,
        Piece, Progress)

private:
    void showRate(engine::Object& gauge, int difficulty);
    void showNext(bool isNext);

    std::string m_questId = "0";
    int newIconAnimId = 0;
};
