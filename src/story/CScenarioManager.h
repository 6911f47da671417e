// Plays a story as a conversation over whatever screen shows: a stage with up to four characters, a message
// window, and the controls around it.
//
// A script's commands are played one after another. Most go on at once; those that move or fade something
// wait until that is done, a line waits for a tap, a question for its answer. A command with an argument that
// makes no sense does nothing but leave a line in the log, and the story goes on: scripts come from outside.
//
// The commands stand in files of their own: Characters.cpp, Stage.cpp, Answers.cpp; the controls in
// Controls.cpp.
#pragma once

#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "story/CScenario.h"
#include "story/CScenarioLog.h"
#include "story/CScenarioOption.h"
#include "toolkit/action/Action.h"

#include <array>

class CResource;

class CScenarioManager : public Vel::Action {
public:
    using Object = engine::Object;
    using Text = std::string;
    using Ended = engine::Callback<void()>;

    // Plays the script that the server sent last; one of the first-play tutorial is fetched here, where "0"
    // stands for the one of the player's stage. The callback comes once, at the end or when it is skipped.
    void Initialize(Text scenarioId, bool isTutorial, Ended callback);

    // Plays on: to the end of the line that is still being shown, else to the next command that waits.
    void ShowNextNode();
    void TouchedScreen();
    void EndConversation();

    // --- how lines are shown ---

    float getTextSpeed() const;    // how long a line takes, in seconds
    float getAutoWaitTime() const; // and how long it then stands in auto mode
    void setTextSpeed(float speed) { m_fFlowingMessagePerOneText = speed; } // until the next line
    void setEnableTouch(bool enable) { scenarioTouch->setActive(enable); }
    const Text& GetMessege() const { return message; }
    void showMessageWindow();

    // --- controls ---

    void buttonLog();
    void buttonOption();
    void NameAction(); // brings the title of the options in
    void buttonSetting();
    void buttonAuto();
    void buttonCloseWindow();
    void buttonSkip();
    void selectSelection(int num); // the answer to a question, from 0

    // --- the screen ---

    engine::Ref<Object> messageBase, messageBack, next_indicate_icon, scenarioTouch, chr_BG, chr_Decoy,
        messageWindowCloseButton, messageWindowOpenButton, Header, bgBase, screen, black;
    engine::Ref<engine::Text> messageText, nameText, OptionTitle;
    std::array<engine::Ref<Object>, 4> charaParents; // the slots: three that speak, and 0 behind them
    engine::Ref<engine::Image> bg1, bg2, image, still;
    engine::Ref<Object> fadeBlack, MAINTranform, selectParent, Log_Button, Menu_Button, Setting, autoSign;
    engine::Ref<CScenarioLog> scenarioLog;
    engine::Ref<CScenarioOption> scenarioOption;

    void frame() override;

    REFLECT(CScenarioManager, messageBase, messageBack, next_indicate_icon, scenarioTouch, chr_BG, chr_Decoy,
        messageWindowCloseButton, messageWindowOpenButton, Header, bgBase, screen, black, messageText,
        nameText, OptionTitle, charaParents, bg1, bg2, image, still, fadeBlack, MAINTranform, selectParent,
        Log_Button, Menu_Button, Setting, autoSign, scenarioLog, scenarioOption, TouchedScreen,
        showMessageWindow, buttonLog, buttonOption, buttonSetting, buttonAuto, buttonCloseWindow, buttonSkip,
        selectSelection)

private:
    using Node = const CConvNode&;
    // What comes after a command: the next one at once, or only with the next call of ShowNextNode.
    enum Flow { GOES_ON, WAITS };
    struct Command {
        std::string_view word;
        Flow (CScenarioManager::*play)(Node);
    };
    static const Command COMMANDS[];

    void fetch();
    void prepare();
    Flow play(Node node);
    void endLine();
    bool isVoicePlaying() const;
    void setAuto(bool isAuto);

    // Runs steps one after another, then plays on.
    Flow goOnAfter(std::vector<Vel::NodeRef> steps, std::function<void()> end = {});
    Flow waitForTap();
    // What an argument says; none, and a line in the log, when it says nothing that can be used.
    static std::optional<int> number(const Text& argument);
    static std::optional<float> duration(const Text& milliseconds);
    Object* slot(const Text& argument) const;

    Flow showMessage(Node node);
    void tintSpeakers(const Text& speaker);

    // --- characters ---

    Flow _setChara(Node node);
    Flow _setPluralChara(Node node);
    bool setCharaDictionary(const Text& chara, const Text& characterId);
    void countCharacter(Object& chara, const Text& characterId);
    void Chara_scale(Object& chara, const Text& characterId);
    void showCharacter(Object& chara);
    Flow _setFace(Node node);
    Flow _setBody(Node node);
    Flow _charaMove(Node node);
    Flow _charaResetMove(Node node);
    Flow _setSlide(Node node);
    Flow _setZoom(Node node);
    Flow _setUnn(Node node);
    Flow _setPyon(Node node);
    Flow bounce(Object* chara, float height, std::optional<float> half);
    Flow _setLayer(Node node);
    Flow _setAllLayer(Node node);

    // --- stage, sound and timing ---

    Flow _setBG(Node node);
    Flow _setImage(Node node);
    Flow _setStill(Node node);
    Flow showPicture(engine::Image& frame, std::optional<int> picture, const Text& milliseconds,
        engine::SpritePtr (CResource::*find)(int));
    Flow _setFade(Node node);
    Flow _setQuake(Node node);
    Flow _setEffect(Node node);
    Flow _setMassage(Node node);
    Flow _setText(Node node);
    void clearTexts();
    Flow _setFontSize(Node node);
    Flow _setWait(Node node);
    Flow _setHeader(Node node);
    Flow _setInline(Node node);
    Flow _setSkipButton(Node node);
    Flow _setMusic(Node node);
    Flow _setVoice(Node node);
    Flow _setCharaVoice(Node node);

    // --- questions ---

    Flow _setSelect(Node node);
    Flow _showSelect(Node node);
    Flow inputName(Node node);
    void askName();
    void confirmName(const Text& name);
    void sendName(const Text& name);
    void complainOfName(const Text& title, const Text& complaint);
    void answered();

    Text id; // its voices lie under it
    Ended endCallback;
    std::optional<CScenario> m_conversationData;
    std::size_t m_nNowNodeIndex = 0;
    bool m_bConversationStart = false; // until the end of the story
    enum { ACTION, TAP, ANSWER } waitsFor_ = ACTION;

    Text message;
    bool m_bFlowingMessage = false; // the line's time is running
    float m_fFlowingMessageTimer = 0, m_fFlowingMessagePerOneText = 0;
    bool m_bAuto = false, m_bShowSetting = false;
    std::vector<CConvNode> m_LogData, m_Selections;
    int count_Chr = 0;          // characters on the stage
    std::vector<int> emotions_; // the effects beside their heads, which would outlast a story read quickly
};
