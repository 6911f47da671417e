// Shows the login bonuses that the server has granted, one after another, and leads to the home screen.
//
// Each bonus comes on a sheet of its own: its artwork with the icons of its days, which its animations take
// their pictures from. The stamp falls on the day, today's gift shows, a tap brings tomorrow's, and another
// one the next bonus.
#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Texture.h"
#include "net/CResource.h"
#include "shell/effects/CEffectManager.h"
#include "state/PlayerRecords.h"
#include "toolkit/Audio.h"

#include <deque>

struct CTLoginBonus;

class CLoginBonusManager : public Vel::Action {
public:
    enum class Phase { CHECK, PREPARE, START, WAIT, END };
    Phase phase() const { return m_Phase; }

    // What stands on the sheet, from its lower left.
    const engine::TexturePtr& sheet() const { return mainTexture; }
    static engine::Vec2 iconPlace(int index);
    static constexpr engine::Vec2 todayItemPos{1750, 782}, nextItemPos{1875, 782};

    // The day whose gift is announced; none after the last day of a bonus that ends.
    static std::optional<int> nextDay(const CTLoginBonus& bonus, int day);

    engine::Ref<engine::SpriteRenderer> background;

    void created() override;
    void frame() override;

    REFLECT(CLoginBonusManager, background)

private:
    static constexpr int MAX_HORIZONTAL_NUM = 16; // icons in a row
    static constexpr float HORIZONTAL_GAP = 9, VERTICAL_GAP = 2, ICON_SIZE = 116;
    static constexpr engine::Vec2 itemsOrigin{4, 900};

    void checkLoginBonus();
    void prepare();
    void startLoginBonusEffect();
    void leave();

    void composeSheet(const CTLoginBonus& bonus);

    // The steps of one bonus: the stamp has fallen, then two taps.
    void showToday();
    void showNext();
    void showNextBonus();

    int showEffect(CResource::LOGIN_BONUS_EFFECT_TYPE part, float depth, int animation = 0,
        CEffectManager::onEffectEndCallback ended = {});
    void playSE(Audio::SE sound, float delay);

    std::deque<std::shared_ptr<CSavePlayerLoginBonus>> loginBonusList; // still to come
    std::shared_ptr<CSavePlayerLoginBonus> showingData;
    Phase m_Phase = Phase::CHECK;
    int bgId = -1, mainId = 0, todayId = 0, nextId = 0; // the effects of the present one
    bool assetflag = false;                             // bundles were opened for it
    engine::TexturePtr mainTexture;
};
