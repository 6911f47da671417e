/*
 * Prepares a well-stocked player before the page shows. The steps run one after another: user data
 * is made if there is none, all data is fetched, the assets are checked and the missing ones
 * installed. frame() waits for the installer, then fills up the lists and shows the view.
 */
#include "gallery/SamplePlayer.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "data/Unit.h"
#include "net/CNetwork.h"
#include "net/download/AssetInstaller.h"
#include "state/CSave.h"

void SamplePlayer::start() {
    if (CSave::I()->isMadeUserData()) return load();
    CNetwork::I()->RequestMakeUserData(then([this](int) { load(); }));
}

void SamplePlayer::load() {
    const auto install = [this](int, std::vector<Vel::DataRef> missing) {
        // Adding the installer is also the signal to frame(), which does nothing until it finds
        // one.
        object().add<AssetInstaller>().install(std::move(missing));
    };
    CNetwork::I()->GetFirstAllData(then([this, install](int) {
        CNetwork::I()->CheckAssetBundleVersion(ASSET_BUNDLE_TYPE::ALL, then(install));
    }));
}

void SamplePlayer::frame() {
    auto* const installer = object().get<AssetInstaller>();
    if (!installer || !installer->isDone()) return;
    fillUp();
    view->setActive(true);
    // Without an installer the next frames return early, so the filling happens once.
    installer->destroy();
}

// Each of the others is one of the sample world's, further on than the one before.
void SamplePlayer::fillUp() const {
    CSaveData& player = CSave::I()->m_save;
    const auto kinds = CData::I()->getDefaultCharacterList();
    // Counts on from what the player already has, so `units` is the total and not the number
    // added. With 10 kinds, card 12 takes kind 2 and gets 12 * 12 * 3 = 432.
    for (int i = int(player.cardList.list.size()); i < units && !kinds.empty(); ++i) {
        const CTCharacter& unit = *kinds[size_t(i) % kinds.size()];
        const auto card = CSaveCard::GetDummy(&unit, i * i * 3);
        // Every third card becomes the last of the characters listed as identical to its own.
        if (i % 3 == 0) card->tid = CData::I()->getIdenticalCharacter(unit.id).back()->id;
        card->id = "more" + std::to_string(i);
        // One day later for each card, so no two added ones share a date.
        card->getTime = Vel::formatDate(Vel::DateTime(std::chrono::days(17500 + i)), "yyyy/MM/dd");
        player.cardList.list.push_back(card);
    }
    player.cardList.Update();

    Rows<CTEquip> arms;
    if (const auto* known = CData::I()->getEquipList())
        for (const auto& [id, equip] : *known) arms.push_back(equip);
    // The same for equipment: piece 14 gets 196 exp and is locked, as is every seventh. Without
    // known equipment nothing is added.
    for (int i = int(player.equipList.list.size()); i < pieces && !arms.empty(); ++i) {
        const auto piece = std::make_shared<CSaveEquip>();
        piece->id = "more" + std::to_string(i);
        piece->tid = arms[size_t(i) % arms.size()]->id;
        piece->exp = i * i;
        piece->locked = i % 7 == 0;
        player.equipList.list.push_back(piece);
    }
    player.equipList.Update();
}
