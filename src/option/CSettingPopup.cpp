/*
 * Ties the controls of the settings popup to the local save and offers two ways of clearing the
 * downloaded data. created() sets each control from CLocalSave and then listens to it, so that a
 * change runs from the control to its setter at once, while save() is what writes the local data.
 * The clearing functions ask the player first, and what follows the answer needs nothing of the
 * popup.
 */
#include "option/CSettingPopup.h"

#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/dialogs/Confirm.h"
#include "shell/effects/CAudio.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"

namespace {

constexpr int OFF = 1, ON = 2;

// These go on when the popup is gone.

void install(int result, const std::vector<Vel::DataRef>& versions) {
    CSceneManager& scenes = *CSceneManager::I();
    if (result != NET_OK) return scenes.showErrorAndReturnToTitle(); // which asks for the versions again
    scenes.showScene("download", sceneParams({{"fromTitle", 1}, {"AssetDownload", versions}}));
}

// The versions are asked for only in the callback of the clearing, and install then gets them for
// the download scene, so the three steps run strictly one after another.
void downloadAgain() {
    CSave::I()->run(CSave::clearCachedData(
        {engine::nobody, [] {
             CNetwork::I()->CheckAssetBundleVersion(ASSET_BUNDLE_TYPE::ALL,
                 underLoading(CNetwork::Gives<std::vector<Vel::DataRef>>(engine::nobody, install)));
         }}));
}

void clearAndLeave() {
    CSave::I()->run(
        CSave::clearCachedData({engine::nobody, [] { CSceneManager::I()->showScene("title", nullptr); }}));
}

} // namespace

// --- the controls ---

void CSettingPopup::created() {
    // The braces fill Volume in its order: slider, text, minus, plus. Both buttons have the same
    // type, so swapping them would compile and turn their steps around.
    bind({bgmSlider, bgmVolume, bgmMinus, bgmPlus}, &CLocalSave::GetBGMVolume, &CLocalSave::SetBGMVolume);
    bind({voiceSlider, voiceVolume, voiceMinus, voicePlus}, &CLocalSave::GetVoiceVolume,
        &CLocalSave::SetVoiceVolume);
    bind({seSlider, seVolume, seMinus, sePlus}, &CLocalSave::GetSEVolume, &CLocalSave::SetSEVolume);

    // The signature of the getter and setter picks the overload of bind: bool as it is, int
    // through ON and OFF.
    bind(*effectBattleToggle, &CLocalSave::isEffectSwitchBattle, &CLocalSave::setEffectSwitchBattle);
    bind(*effectMysteryToggle, &CLocalSave::isEffectSwitchMystery, &CLocalSave::setEffectSwitchMystery);
    bind(*effectAllMysteryToggle, &CLocalSave::isEffectSwitchAllMystery,
        &CLocalSave::setEffectSwitchAllMystery);

    bind(*operationActionToggle, &CLocalSave::GetOperationAction, &CLocalSave::SetOperationAction);
    bind(*operationStandToggle, &CLocalSave::GetOperationStand, &CLocalSave::SetOperationStand);
    bind(*operationDoubleTapToggle, &CLocalSave::GetOperationDoubleTap, &CLocalSave::SetOperationDoubleTap);

    bind(*pushOnOffToggle, &CLocalSave::GetRemotePush, &CLocalSave::SetRemotePush);
    bind(*pushStaminaRecovery, &CLocalSave::GetPushStaminaRecovery, &CLocalSave::SetPushStaminaRecovery);
    bind(*pushArenaStaminaRecovery, &CLocalSave::GetPushArenaStaminaRecovery,
        &CLocalSave::SetPushArenaStaminaRecovery);
    bind(*pushEventStart, &CLocalSave::GetPushEventStart, &CLocalSave::SetPushEventStart);
}

// The number is cut, not rounded: 7.9 shows as 7. At either end of the slider the button that
// leads further is disabled.
void CSettingPopup::Volume::show() const {
    text->text = std::to_string(int(slider->value()));
    minus->setInteractable(slider->value() > slider->min);
    plus->setInteractable(slider->value() < slider->max);
}

void CSettingPopup::bind(
    const Volume& volume, float (CLocalSave::*get)() const, void (CLocalSave::*set)(float)) {
    // Set before the listener is added, so that filling in the control stores nothing; show()
    // therefore has to be called by hand here.
    volume.slider->setValue((*CSave::I()->m_localSave.*get)());
    volume.show();
    // The Volume is copied into the listener, because the one passed by created() is a temporary
    // that is gone after the call.
    volume.slider->changed.add(this, [volume, set](float value) {
        (*CSave::I()->m_localSave.*set)(value);
        volume.show();
        // UpdateVolume is not told the value, so the setter has to run before it.
        CAudio::I()->UpdateVolume();
    });
    const auto step = [this, slider = volume.slider](engine::Button& button, float by) {
        // Only moves the slider; storing, redrawing and the sound are left to the listener on
        // changed.
        button.click.add(this, [slider, by] { slider->setValue(slider->value() + by); });
    };
    step(*volume.minus, -1);
    step(*volume.plus, 1);
}

void CSettingPopup::bind(
    engine::Toggle& toggle, bool (CLocalSave::*get)() const, void (CLocalSave::*set)(bool)) {
    toggle.setOnSilently((*CSave::I()->m_localSave.*get)());
    toggle.changed.add(this, [set](bool isOn) { (*CSave::I()->m_localSave.*set)(isOn); });
}

void CSettingPopup::bind(
    engine::Toggle& toggle, int (CLocalSave::*get)() const, void (CLocalSave::*set)(int)) {
    // Anything but 2 shows as off, 0 too, and it stays stored as it is until the player switches
    // the toggle.
    toggle.setOnSilently((*CSave::I()->m_localSave.*get)() == ON);
    toggle.changed.add(this, [set](bool isOn) { (*CSave::I()->m_localSave.*set)(isOn ? ON : OFF); });
}

void CSettingPopup::save() {
    CSave::I()->m_localSave->saveLocalData();
}

// --- the installed pictures and sounds ---

void CSettingPopup::onDataDownload(const std::string& quality) {
    // Any quality other than "high" gets the second text.
    const std::string question = quality == "high"
                                     ? "キャラクターの画質の高いデータの一括ダウンロードを行います。\n"
                                       "※LOWに対して画像が明瞭となります。\n"
                                       "※Wi-Fi環境で行うことを推奨します。"
                                     : "キャラクターの画質を落としたデータの一括ダウンロードを行います。\n"
                                       "※動作が軽減される可能性があります。\n"
                                       "※アプリの端末の占有容量を軽減できます。\n"
                                       "※Wi-Fi環境で行うことを推奨します。";
    confirm("確認", question, {engine::nobody, downloadAgain});
}

void CSettingPopup::onCacheClear() {
    confirm("確認",
        "キャッシュクリア行いますか？\n"
        "※キャッシュクリアを行ってもセーブデータは消えません。\n"
        "※キャッシュクリア後タイトルに戻ります。",
        {engine::nobody, clearAndLeave});
}
