/*
 * Receives a present of item packs from a local server with a prepared reply and checks the amount
 * shown. The order for the reply must be given before the present is received.
 */
#include "present/CPresentUI.h"

#include "engine/steps/Onlooker.h"
#include "support/LocalServer.h"
#include "support/RunUntil.h"
#include "support/RunningGame.h"

using engine::Object;

namespace {

struct PresentBoxTest : RunningGame {};

TEST_F(PresentBoxTest, ShowsWhatSeveralPacksHold) {
    loadFromWorld({"item"});
    load("itemPack", R"({"id": "1", "type": 2, "num": 500})");
    open("main_inner");
    Object& box = *GetPresentObject();
    box.setActive(true);
    LocalServer server(folder / "server");
    CData::USE_SERVER = true;
    engine::Files::write(folder / "reply.json", R"({"success": 1, "list": [{"itemId": "400100"}]})");
    server.order("reply Player/RecievePresent " + (folder / "reply.json").string());

    const auto packs = std::make_shared<CSavePresent>();
    packs->presentId = "1";
    packs->itemId = "400100";
    packs->isItemPack = true;
    // Three packs of 500 each must be shown together as x1500.
    packs->num = 3;
    box.get<CPresentUI>()->receive(packs);
    EXPECT_TRUE(runUntil([] { return engine::Onlooker::find("\"x1500\""); }));
}

} // namespace
