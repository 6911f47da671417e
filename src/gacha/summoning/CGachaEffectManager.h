// Presents a draw: a book for each thing drawn comes down from the sky, the player opens them one by one, and
// whoever is new steps out of the light. Then the gacha screen shows the results.
//
// The sky and the first prompt already hint at what is in the books. A tap hurries on whatever is playing;
// the skip button opens all books, and stops only for a new SSR.
//
//   CGachaEffectManager.cpp  the course of it
//   Reveal.cpp               what steps out of a book
//
// Parameters: "gotList", "gachaId", "gachaType" and "updateInfo", which go on to the gacha screen.
#pragma once

#include "data/Gacha.h"
#include "engine/scene/Template.h"
#include "shell/effects/CEffectManager.h"
#include "shell/scenes/SceneParams.h"
#include "toolkit/Audio.h"

#include <set>

class CGachaEffectManager : public Vel::Action {
public:
    // WAIT: the player, or an effect, leads on.
    enum class Phase { START, TOUCH, INTRO, BOOK, WAIT, WAIT_END, END };
    Phase phase() const { return m_Phase; }

    // Which look the prompt and the intro take, by chance: the more that is rare, the more looks there are.
    struct Look {
        int servant, flash;
    };
    static Look chooseLook(const std::vector<CTGachaResult>& gotList);

    engine::Template GachaOpener; // the buttons over several books
    engine::Ref<engine::Object> TaptoSkipImage;
    engine::Ref<engine::Object> hint; // that the books open by touch, until one has

    void created() override;
    void start() override;
    void frame() override;

    REFLECT(CGachaEffectManager, GachaOpener, TaptoSkipImage, hint)

private:
    engine::Routine prepare();
    static engine::Template animation(const char* name);

    // The steps, each led on by a tap or by the end of the one before.
    void showPrompt();
    void makeIntro();
    void skipIntro();
    engine::Routine makeBook();
    engine::Vec3 placeOf(int index) const; // of a book
    void placeBook(int index);
    void enlargeSingle(int effect);
    void letOpen();
    void leave();

    void openBook(int index);
    void openNextBook();
    engine::Routine skip(); // opens them all
    void holdOpen(int index);
    void endOpening();
    void stopAll();

    // --- Reveal.cpp ---

    engine::Routine showNew(int index);
    engine::Routine composeReveal(engine::TexturePtr picture);
    void closeReveal(int index);
    void showNewMark(int index);
    void showBooks(bool isShown);

    bool isSingle() const { return gotList.size() == 1; }
    int count() const { return int(gotList.size()); }
    void playSE(Audio::SE sound, float delay);
    int playLater(float delay, std::function<void()> sound);

    std::vector<CTGachaResult> gotList;
    SceneParamsRef params_;
    Look look_{};
    Phase m_Phase = Phase::START;

    int bgId = 0, backId = 0, touchId = 0, introId = 0, choiceId = 0, revealId_ = 0; // effects
    std::map<int, int> bookIds, newIds;
    std::set<int> opened;
    std::set<std::pair<int, std::string>>
        newContents_; // type and id; the first copy of a thing is the new one
    std::vector<engine::TexturePtr> covers_;
    engine::TexturePtr mainTexture; // of the reveal that shows
    int voiceId_ = 0;               // of a voice that is still to come

    engine::Ref<engine::Object> openButtons, skipButton;
    bool isSkip = false, isOpening = false;
    bool TaptoSkip = false; // the intro was left out
};
