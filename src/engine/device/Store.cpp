/*
 * Writes bought products to a JSON file and hands them to one listener. buy() saves the purchase
 * first and reports it afterwards from a posted job; initialize() and deliverPending() read the
 * file again and hand over what it still holds. deliver() strikes an entry out once the listener
 * answers Complete, so one answered with Pending comes up again until confirm() is called.
 */
#include "engine/device/Store.h"

#include "engine/Json.h"
#include "engine/JsonWriter.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/file/Files.h"
#include "engine/thread/Background.h"

#include <algorithm>
#include <optional>

namespace engine {
namespace {

std::optional<PurchaseFailure> nextFailure;

Files::Path purchasesFile() {
    return Files::dataFolder() / "purchases.json";
}

// Bought and not taken yet.
std::vector<StoreProduct> loadPurchases() {
    std::vector<StoreProduct> left;
    guarded("purchases.json", [&] {
        // When no file can be read, an empty array takes its place, so a first run starts without
        // purchases.
        const Json json = Json::parse(Files::read(purchasesFile()).value_or("[]"));
        for (const Json& each : json.items())
            left.push_back({each["id"].asText(), true, each["receipt"].asText()});
    });
    return left;
}

bool savePurchases(const std::vector<StoreProduct>& left) {
    JsonWriter json;
    json.openArray();
    for (const StoreProduct& each : left)
        json.openObject().key("id").value(each.id).key("receipt").value(each.receipt).closeObject();
    return Files::write(purchasesFile(), json.closeArray().take());
}

// Payload is JSON kept as a string inside the JSON, so a reader has to parse twice. The count
// starts again in each run; the time before it keeps the orders of different runs apart, as
// confirm() finds a purchase by its receipt.
std::string makeReceipt(const std::string& productId, const std::string& payload) {
    static int count = 0;
    const std::string order = std::to_string(Time::now()) + "-" + std::to_string(++count);
    JsonWriter content, receipt;
    content.openObject().key("productId").value(productId).key("orderId").value(order);
    content.key("developerPayload").value(payload).closeObject();
    receipt.openObject().key("Store").value("local").key("TransactionID").value(order);
    return receipt.key("Payload").value(content.take()).closeObject().take();
}

} // namespace

void Store::initialize(std::vector<std::string> productIds, Ref<StoreListener> listener) {
    // A second call reuses this one store. Clearing the products then ends the life of pointers
    // that product() gave out.
    static Store store;
    store.listener_ = listener;
    store.products_.clear();
    for (std::string& id : productIds) store.products_.push_back({std::move(id)});
    Background::post([] {
        if (!store.listener_) return;
        if (store.products_.empty())
            return store.listener_->OnInitializeFailed(StoreFailure::NoProductsAvailable);
        store.listener_->OnInitialized(store);
        // The loop runs over a list of its own, so confirm() can rewrite the file meanwhile.
        for (const StoreProduct& left : loadPurchases()) store.deliver(left);
    });
}

void Store::deliverPending() {
    Background::post([this] {
        for (const StoreProduct& left : loadPurchases()) deliver(left);
    });
}

const StoreProduct* Store::product(std::string_view id) const {
    const auto it = std::ranges::find(products_, id, &StoreProduct::id);
    return it == products_.end() ? nullptr : &*it;
}

void Store::buy(const StoreProduct& product, const std::string& payload) {
    auto failure = std::exchange(nextFailure, {});
    StoreProduct bought = product;
    // With ExistingPurchasePending the purchase is saved but reported as failed; a later load
    // delivers it.
    if (!failure || *failure == PurchaseFailure::ExistingPurchasePending) {
        bought.receipt = makeReceipt(product.id, payload);
        auto left = loadPurchases();
        left.push_back(bought);
        // What was not saved is reported as failed and not delivered.
        if (!savePurchases(left)) failure = PurchaseFailure::Unknown;
    }
    log("store: " + product.id + (failure ? " not bought: " + std::string(enumName(*failure)) : " bought"));
    Background::post([this, bought, failure] {
        if (!failure) return deliver(bought);
        if (listener_) listener_->OnPurchaseFailed(bought, *failure);
    });
}

void Store::deliver(const StoreProduct& bought) {
    if (listener_ && listener_->ProcessPurchase(bought) == PurchaseResult::Complete) confirm(bought);
}

void Store::confirm(const StoreProduct& product) {
    auto left = loadPurchases();
    // Receipts are compared, not ids, so two purchases of the same product end one by one. A
    // repeated call erases nothing and leaves the file alone.
    if (std::erase_if(left, [&](const StoreProduct& each) { return each.receipt == product.receipt; }) > 0)
        savePurchases(left);
}

void Store::failNext(PurchaseFailure reason) {
    nextFailure = reason;
}

} // namespace engine
