/*
 * Checks notifications, topics, which addresses the browser opens, and a store that offers a
 * purchase again until its listener completes it. The fixture gives the tests a data folder of
 * their own, silences the log and clears up afterwards. Buyer notes what the store tells it, so
 * the tests can compare the order and number of calls.
 */
#include "engine/device/Device.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/device/Store.h"
#include "engine/file/Files.h"
#include "support/SmallDisk.h"

#include <gtest/gtest.h>

using namespace engine;

struct DeviceTest : testing::Test {
    // The process id keeps test programs that run side by side out of each other's folder.
    const Files::Path folder = Files::Path(testing::TempDir()) / ("device" + std::to_string(getpid()));
    DeviceTest() {
        Files::setDataFolder(folder);
        setLogSink([](LogLevel, std::string_view) {});
    }
    ~DeviceTest() override {
        World::clear();
        setLogSink({});
        Time::release();
        Files::remove(folder);
    }
};

TEST_F(DeviceTest, KeepsNotificationsAndTopics) {
    Time::fix(1000);
    Device::schedule(3000, "APが全回復しました", "お知らせ");
    ASSERT_EQ(Device::notifications().size(), 1u);
    // The clock stands at 1000 milliseconds and the delay is in seconds: 1000 + 3000 * 1000.
    EXPECT_EQ(Device::notifications()[0].due, 3001000);
    EXPECT_EQ(Device::notifications()[0].text, "APが全回復しました");
    Device::subscribe("/topics/a");
    Device::subscribe("/topics/b");
    Device::subscribe("/topics/a");
    Device::unsubscribe("/topics/b");
    Device::cancelNotifications();
    EXPECT_TRUE(Device::notifications().empty());
    EXPECT_EQ(Device::topics(), std::vector<std::string>{"/topics/a"});
}

TEST_F(DeviceTest, TheBrowserOpensWebPagesOnly) {
    EXPECT_TRUE(Device::openInBrowser("https://example.com/?a=$(b)"));
    for (const char* url : {"file:///etc/passwd", "mailto:a", "--help", ""})
        EXPECT_FALSE(Device::openInBrowser(url));
}

namespace {

struct Buyer : Component, StoreListener {
    Store* store = nullptr;
    PurchaseResult answer = PurchaseResult::Pending;
    std::vector<std::string> told;

    void OnInitialized(Store& ready) override { store = &ready; }
    void OnInitializeFailed(StoreFailure) override { told.push_back("no store"); }
    PurchaseResult ProcessPurchase(const StoreProduct& product) override {
        // The lists expected below never contain "unpaid", so each purchase delivered must have a
        // receipt with a payload.
        told.push_back(product.id + (product.receipt.find("Payload") == std::string::npos ? " unpaid" : ""));
        return answer;
    }
    void OnPurchaseFailed(const StoreProduct& product, PurchaseFailure reason) override {
        told.push_back(product.id + " " + std::string(enumName(reason)));
    }
};

} // namespace

TEST_F(DeviceTest, DeliversAPurchaseUntilItIsTaken) {
    auto& buyer = Object::create("buyer").add<Buyer>();
    Store::initialize({"gem1", "gem2"}, &buyer);
    // The store answers in a frame, not within the call, so each step here is followed by one.
    World::frame(0);
    ASSERT_TRUE(buyer.store);
    EXPECT_FALSE(buyer.store->product("gem3"));
    // This holds for one purchase only: gem1 fails, while gem2 goes through and stays pending by
    // the buyer's answer.
    buyer.store->failNext(PurchaseFailure::UserCancelled);
    buyer.store->buy(*buyer.store->product("gem1"), "uuid");
    buyer.store->buy(*buyer.store->product("gem2"), "uuid");
    World::frame(0);
    buyer.store->failNext(PurchaseFailure::ExistingPurchasePending);
    buyer.store->buy(*buyer.store->product("gem1"), "uuid");
    World::frame(0);
    {
        SmallDisk disk(10); // nobody pays for what cannot be kept
        buyer.store->buy(*buyer.store->product("gem2"), "uuid");
    }
    World::frame(0);
    EXPECT_EQ(buyer.told, (std::vector<std::string>{
                              "gem1 UserCancelled", "gem2", "gem1 ExistingPurchasePending", "gem2 Unknown"}));

    // The next run finds it again, and takes it.
    auto& later = Object::create("later").add<Buyer>();
    later.answer = PurchaseResult::Complete;
    Store::initialize({"gem1"}, &later);
    World::frame(0);
    Store::initialize({"gem1"}, &later);
    World::frame(0);
    // The purchase of gem2 arrives though only gem1 was asked for, and gem1 arrives because its
    // pending purchase was kept too. Completed, neither comes again after the second initialize().
    EXPECT_EQ(later.told, (std::vector<std::string>{"gem2", "gem1"}));
}
