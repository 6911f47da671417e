#include "shop/CShopMenuUI.h"

#include "net/CNetwork.h"
#include "shell/scenes/CSceneManager.h"

void CShopMenuUI::ShowCommercialLaw() {
    CSceneManager::I()->ShowWebviewDialog(
        CNetwork::NOTICE_URL() + "Notice/Commercial", "特定商取引法に基づく表記");
}
