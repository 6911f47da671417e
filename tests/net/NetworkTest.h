// The client, and a local server for a new player.
#pragma once

#include "support/LocalServer.h"
#include "support/RunUntil.h"

#include "data/CData.h"
#include "engine/World.h"
#include "engine/file/Files.h"
#include "engine/file/Preferences.h"
#include "net/CNetwork.h"
#include "state/CSave.h"

class NetworkTest : public ::testing::Test {
protected:
    // The process id keeps simultaneous runs apart; the tests of one process share this path, so
    // it is emptied before and after each.
    const std::filesystem::path folder =
        std::filesystem::path(testing::TempDir()) / ("net" + std::to_string(getpid()));

    void SetUp() override {
        std::filesystem::remove_all(folder);
        engine::Files::setDataFolder(folder);
        engine::Preferences::removeAll();
        server.emplace(folder / "server");
        startClient();
    }
    void TearDown() override {
        // The client goes before the server it talks to, and the folder last, as both keep files
        // in it.
        engine::World::clear();
        server.reset();
        std::filesystem::remove_all(folder);
    }

    // Called after World::clear(), this stands for a restart of the game, as the files on the disk
    // stay.
    void startClient() {
        engine::Object::create("data").add<CData>();
        engine::Object::create("save").add<CSave>();
        engine::Object::create("network").add<CNetwork>();
    }

    // Runs frames until the operation has called back. Returns its result; none when nothing came.
    std::optional<int> ask(const std::function<void(CNetwork&, CNetwork::Done)>& operation) {
        std::optional<int> result;
        operation(*CNetwork::I(), {engine::nobody, [&](int code) { result = code; }});
        runUntil([&] { return result.has_value(); });
        return result;
    }
    // The account must exist before its data can be loaded. A failed ASSERT ends only
    // makePlayer(), and the test goes on.
    void makePlayer() {
        ASSERT_EQ(ask([](auto& net, auto done) { net.RequestMakeUserData(done); }), 1);
        ASSERT_EQ(ask([](auto& net, auto done) { net.GetFirstAllData(done); }), 1);
    }

    std::optional<LocalServer> server;
};
