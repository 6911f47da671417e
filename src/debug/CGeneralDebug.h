// Sounds to try out, local resets, and two pictures that show how evenly chance falls.
#pragma once

#include "engine/draw/Texture.h"
#include "engine/ui/InputField.h"

class CGeneralDebug : public engine::Component {
public:
    void start() override;

    // Each press plays the next sound, as loud as the field beside it says.
    void PlayBGM();
    void PlaySE();
    void PlayVoice();

    void ResetFunctionalTutorial(); // all features explain themselves again
    void ResetUserForDebug();
    void ReturnToTitle(const std::string&) {}

    // The client asks the server for nothing here.
    void OperateStamina(const std::string& change);
    void OperateMoney(const std::string& change);
    void OperateRuby(const std::string& change);
    void OperateExp(const std::string& change);
    void OperateTutorial();

    // A tap closes the picture.
    void checkRandom();     // dots on a square: no pattern may show
    void checkRandomWave(); // bands of columns of random height

    engine::Ref<engine::InputField> inputBGM, inputSE, inputVoice;
    REFLECT(CGeneralDebug, inputBGM, inputSE, inputVoice, PlayBGM, PlaySE, PlayVoice, ResetFunctionalTutorial,
        ResetUserForDebug, ReturnToTitle, OperateStamina, OperateMoney, OperateRuby, OperateExp,
        OperateTutorial, checkRandom, checkRandomWave)

private:
    void showPicture(engine::TexturePtr picture);
    static engine::Routine drawDots(engine::TexturePtr picture);
    static engine::Routine drawBands(engine::TexturePtr picture);

    int bgmCount = 0, seCount = 0, voiceCount = 0; // the sounds played last
};
