// References to what may be destroyed while others still name it.
//
// Objects and components are Living: destroying one makes every Ref to it read as none at once, while its
// memory stays until the end of the frame, and longer where a Pin holds it (a callback that still has to
// run). All of this belongs to the main thread.
#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <type_traits>
#include <typeinfo>
#include <utility>

namespace engine {

class Living {
public:
    Living() : life_(new Life) {}
    Living(const Living&) = delete;
    Living& operator=(const Living&) = delete;

    bool isAlive() const { return life_->alive; }

    // Frees the memory of what has died and is not pinned. The world calls it at the end of each frame.
    static void sweep();
    // How many have died and still hold memory.
    static size_t deadCount();

protected:
    virtual ~Living();

    // From now on every Ref reads none; the memory goes with a later sweep.
    void die();

    [[noreturn]] static void failAsGone(const char* type);

private:
    template <class T>
    friend class Ref;
    template <class T>
    friend class Pin;

    struct Life {
        uint32_t refs = 1; // the Living itself counts as one
        uint32_t pins = 0;
        bool alive = true;
        void release() {
            if (--refs == 0) free();
        }
        void free(); // not inline, or the compiler warns of uses after it where a Ref is copied
    };
    Life* life_;
};

// Reads as none from the moment its object is destroyed. Game fields hold nothing else. Using one that reads
// none throws, which ends the present hook or callback and not the game.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    template <class U>
    requires std::convertible_to<U*, T*> Ref(U* target) : target_(target), life_(lifeOf(target)) {
        if (life_) ++life_->refs;
    }
    template <class U>
    requires std::convertible_to<U*, T*> Ref(const Ref<U>& other) : Ref(other.get()) {}
    Ref(const Ref& other) : target_(other.target_), life_(other.life_) {
        if (life_) ++life_->refs;
    }
    Ref(Ref&& other) noexcept
        : target_(std::exchange(other.target_, nullptr)), life_(std::exchange(other.life_, nullptr)) {}
    Ref& operator=(Ref other) noexcept {
        std::swap(target_, other.target_);
        std::swap(life_, other.life_);
        return *this;
    }
    ~Ref() {
        if (life_) life_->release();
    }

    T* get() const { return life_ && life_->alive ? target_ : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        T* const target = get();
        if (!target) Living::failAsGone(typeid(T).name());
        return *target;
    }
    explicit operator bool() const { return get() != nullptr; }
    friend bool operator==(const Ref& a, const Ref& b) { return a.get() == b.get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.get() == b; }

private:
    template <class U>
    static Living::Life* lifeOf(U* target) {
        if (!target) return nullptr;
        if constexpr (std::derived_from<U, Living>)
            return static_cast<const Living*>(target)->life_;
        else
            return dynamic_cast<const Living*>(target)->life_; // an interface that a component carries
    }

    T* target_ = nullptr;
    Living::Life* life_ = nullptr;
};

template <class T>
Ref(T*) -> Ref<T>;

// Keeps the memory of a Living, destroyed or not.
template <class T>
class Pin {
public:
    Pin() = default;
    Pin(T* target) : target_(target) {
        if (target_) ++life()->pins;
    }
    Pin(const Pin& other) : Pin(other.target_) {}
    Pin(Pin&& other) noexcept : target_(std::exchange(other.target_, nullptr)) {}
    Pin& operator=(Pin other) noexcept {
        std::swap(target_, other.target_);
        return *this;
    }
    ~Pin() {
        if (target_) --life()->pins;
    }
    T* get() const { return target_; }

private:
    Living::Life* life() const { return static_cast<const Living*>(target_)->life_; }
    T* target_ = nullptr;
};

} // namespace engine
