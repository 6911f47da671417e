// One unit as the picture book has it: at its best, with its voices, its story, and the pictures of all its
// stages. Those that the player has not reached are dark.
//
//     engine::Object* page = GetCharacterDetailObject();
//     page->get<CPictureBookDetailStatus>()->SetDetailData(unitId, nullptr);
//     openFullPage(*page, then([this] { ... }));
#pragma once

#include "shell/overlay/CCommonAction.h"
#include "shell/overlay/Panel.h"

struct CSaveCardList;
struct CTCharacter;

inline constexpr Panel GetCharacterDetailObject{"unit/book/page"};

// Slides a page in over the whole screen, without header and footer. Calls back when the player leaves it.
void openFullPage(engine::Object& page, engine::Callback<void()> left);

class CPictureBookDetailStatus : public CCommonAction {
public:
    // Before it is shown. Without the player's cards there is but the first of its two sides, and the later
    // stages stay dark.
    void SetDetailData(const std::string& id, const CSaveCardList* ownCards);

    // --- what its buttons do ---

    void OnPushArrow(); // turns it over
    // By its place: 1 attack, 2 support, 10 mystery, 20 all-mystery.
    void ShowSKillDesc(int skillType);
    void OnPushChangeImage();   // the next stage
    void OnPushChangeSDImage(); // the small figure, or the picture again
    void OnPushToggleUI();      // nothing but the picture, until the next tap
    void playVoice();
    void incVoiceIndex() { turnVoice(1); }
    void decVoiceIndex() { turnVoice(-1); }

    engine::Ref<engine::Object> Info, Buttons, MainImage, character;
    void start() override;
    REFLECT(CPictureBookDetailStatus, Info, Buttons, MainImage, character, OnPushArrow, ShowSKillDesc,
        OnPushChangeImage, OnPushChangeSDImage, OnPushToggleUI, playVoice, incVoiceIndex, decVoiceIndex)

private:
    bool owns(std::string_view unitId) const;
    void ShowPictureDetailStatus();
    void showPicture(const CTCharacter& unit);
    void showBadges(const CTCharacter& unit);
    void showValues(const CTCharacter& best);
    void showSkills(const CTCharacter& unit);
    void showSide(bool isProfile);
    void turnVoice(int step);

    std::string characterId;
    const CTCharacter* m_chara = nullptr; // none for an id that the tables don't know
    const CSaveCardList* m_Poss = nullptr;
    bool arrowView = false; // it has a second side
    bool evoVoice = false;  // it speaks the lines of an evolved unit too
    bool evoView = true;    // the picture is in colour
    bool isProfile_ = false;
    int voiceIndex = 1;
    int changeCount = 0; // the stage that is shown
    engine::Ref<engine::Object> sdImage;
};
