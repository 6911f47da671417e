// The in-app purchase store. It belongs to the platform, so that a purchase may end long after it began, even
// in the next run of the app: whatever was bought is delivered until the listener takes it.
//
// Here a local store stands behind it. It sells every product at once and without money; what was bought and
// not taken yet is kept in the data folder.
#pragma once

#include "engine/Ref.h"
#include "engine/Reflect.h"

#include <string>
#include <vector>

namespace engine {

enum class StoreFailure { PurchasingUnavailable, NoProductsAvailable, AppNotKnown };

enum class PurchaseFailure {
    PurchasingUnavailable,
    ExistingPurchasePending,
    ProductUnavailable,
    SignatureInvalid,
    UserCancelled,
    PaymentDeclined,
    DuplicateTransaction,
    Unknown
};
REFLECT_ENUM(PurchaseFailure, PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable,
    SignatureInvalid, UserCancelled, PaymentDeclined, DuplicateTransaction, Unknown)

struct StoreProduct {
    std::string id;
    bool available = true;
    // JSON with "Store", "TransactionID" and "Payload", the text that the game server checks; empty until
    // bought.
    std::string receipt = {};
};

// Complete: it was taken, the store forgets it. Pending: the listener confirms it later.
enum class PurchaseResult { Complete, Pending };

class Store;

// Called on the main thread, never inside a call to the store.
class StoreListener {
public:
    virtual void OnInitialized(Store& store) = 0;
    virtual void OnInitializeFailed(StoreFailure reason) = 0;
    virtual PurchaseResult ProcessPurchase(const StoreProduct& product) = 0;
    virtual void OnPurchaseFailed(const StoreProduct& product, PurchaseFailure reason) = 0;

protected:
    ~StoreListener() = default;
};

class Store {
public:
    // Offers these consumable products from now on, then delivers what an earlier run left over. The listener
    // is a component.
    static void initialize(std::vector<std::string> productIds, Ref<StoreListener> listener);

    // None when it was not offered.
    const StoreProduct* product(std::string_view id) const;

    // The payload travels with the purchase.
    void buy(const StoreProduct& product, const std::string& payload);

    // Delivers once more what is still pending.
    void deliverPending();

    // Ends a pending purchase; one that has ended stays so.
    void confirm(const StoreProduct& product);

    // The next purchase fails like this: for trying out what the player is told. With ExistingPurchasePending it
    // has been paid for all the same, and is delivered when the store is initialized again.
    static void failNext(PurchaseFailure reason);

private:
    void deliver(const StoreProduct& bought);

    std::vector<StoreProduct> products_;
    Ref<StoreListener> listener_;
};

} // namespace engine
