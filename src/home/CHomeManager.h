// The home screen: one of the player's units stands there, speaks, and can be touched and flicked on to the
// next one. Everything that lies over the unit is the panel of CHomeUI.
//
// Parameters of the menu scene: "fromTitle", then the unit greets the player.
#pragma once

#include "data/Table.h"
#include "data/Unit.h"
#include "home/CHomeUI.h"
#include "shell/scenes/IInnerManagerReciever.h"
#include "toolkit/touch/Flick.h"

class CHomeManager : public Vel::Action, public IInnerManagerReciever {
public:
    // None outside of the menu.
    static CHomeManager* I();

    void TouchCharacter();
    void FlickCharacter(FLICK flick);        // to the left comes the next one
    void changeMainCharacter(int direction); // 1 for the next one, -1 for the one before
    void UpdataHomeUI();

    engine::Ref<engine::Object> character1, character2; // the shown one, and the one that slides out

    void onSceneActiveBefore() override;
    void onSceneActiveAfter() override;
    void onSceneDeactiveAfter() override;
    void created() override;
    void start() override;

    REFLECT(CHomeManager, character1, character2, TouchCharacter, FlickCharacter, changeMainCharacter)

private:
    engine::Routine setMyPageCharacter();
    void setImageToObject(engine::Object& character, const std::string& unitId);
    void placeMainCharacters();
    void continueTutorial();
    void liveInTheEvening();

    void UpdateCharacterVoiceList(const std::string& unitId);
    void playLoginCharacterVoice();
    void playTouchCharacterVoice();
    void speak(const CTCharacterHomeVoice& line);
    void ChangeFace(CHARA_FACE face);
    bool showNoticeOfNewData();

    engine::Ref<CHomeUI> homeUI;
    int charaIndex = 0;                            // of the shown one, among those that take turns
    std::string m_strNowCharacterId, m_strNowCId2; // the shown unit, and whose voice and picture it has
    Rows<CTCharacterHomeVoice> m_HomeLoginVoices, m_HomeTouchVoices;
    size_t m_nTapVoiceSequence = 0;         // the next touch line
    bool m_bPlayLoginVoice = false;         // a greeting is still owed
    bool m_bAnimatingHomeCharacter = false; // touches have to wait
    bool isSwitchingCharacter = false;
};
