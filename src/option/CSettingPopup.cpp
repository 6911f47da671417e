#include "option/CSettingPopup.h"

#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/dialogs/Confirm.h"
#include "shell/effects/CAudio.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"

namespace {

constexpr int OFF = 1, ON = 2;

// These go on when the popup is gone.

void install(int result, const std::vector<Vel::DataRef>& versions) {
    CSceneManager& scenes = *CSceneManager::I();
    if (result != NET_OK) return scenes.showErrorAndReturnToTitle(); // which asks for the versions again
    scenes.showScene("download", sceneParams({{"fromTitle", 1}, {"AssetDownload", versions}}));
}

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
    bind({bgmSlider, bgmVolume, bgmMinus, bgmPlus}, &CSave::GetBGMVolume, &CSave::SetBGMVolume);
    bind({voiceSlider, voiceVolume, voiceMinus, voicePlus}, &CSave::GetVoiceVolume, &CSave::SetVoiceVolume);
    bind({seSlider, seVolume, seMinus, sePlus}, &CSave::GetSEVolume, &CSave::SetSEVolume);

    bind(*effectBattleToggle, &CSave::isEffectSwitchBattle, &CSave::setEffectSwitchBattle);
    bind(*effectMysteryToggle, &CSave::isEffectSwitchMystery, &CSave::setEffectSwitchMystery);
    bind(*effectAllMysteryToggle, &CSave::isEffectSwitchAllMystery, &CSave::setEffectSwitchAllMystery);

    bind(*operationActionToggle, &CSave::GetOperationAction, &CSave::SetOperationAction);
    bind(*operationStandToggle, &CSave::GetOperationStand, &CSave::SetOperationStand);
    bind(*operationDoubleTapToggle, &CSave::GetOperationDoubleTap, &CSave::SetOperationDoubleTap);

    bind(*pushOnOffToggle, &CSave::GetRemotePush, &CSave::SetRemotePush);
    bind(*pushStaminaRecovery, &CSave::GetPushStaminaRecovery, &CSave::SetPushStaminaRecovery);
    bind(*pushArenaStaminaRecovery, &CSave::GetPushArenaStaminaRecovery, &CSave::SetPushArenaStaminaRecovery);
    bind(*pushEventStart, &CSave::GetPushEventStart, &CSave::SetPushEventStart);
}

void CSettingPopup::Volume::show() const {
    text->text = std::to_string(int(slider->value()));
    minus->setInteractable(slider->value() > slider->min);
    plus->setInteractable(slider->value() < slider->max);
}

void CSettingPopup::bind(const Volume& volume, float (CSave::*get)() const, void (CSave::*set)(float)) {
    volume.slider->setValue((CSave::I()->*get)());
    volume.show();
    volume.slider->changed.add(this, [volume, set](float value) {
        (CSave::I()->*set)(value);
        volume.show();
        CAudio::I()->UpdateVolume();
    });
    const auto step = [this, slider = volume.slider](engine::Button& button, float by) {
        button.click.add(this, [slider, by] { slider->setValue(slider->value() + by); });
    };
    step(*volume.minus, -1);
    step(*volume.plus, 1);
}

void CSettingPopup::bind(engine::Toggle& toggle, bool (CSave::*get)() const, void (CSave::*set)(bool)) {
    toggle.setOnSilently((CSave::I()->*get)());
    toggle.changed.add(this, [set](bool isOn) { (CSave::I()->*set)(isOn); });
}

void CSettingPopup::bind(engine::Toggle& toggle, int (CSave::*get)() const, void (CSave::*set)(int)) {
    toggle.setOnSilently((CSave::I()->*get)() == ON);
    toggle.changed.add(this, [set](bool isOn) { (CSave::I()->*set)(isOn ? ON : OFF); });
}

void CSettingPopup::save() {
    CSave::I()->saveLocalData();
}

// --- the installed pictures and sounds ---

void CSettingPopup::onDataDownload(const std::string& quality) {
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
