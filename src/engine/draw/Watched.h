// A field whose changes are seen by the renderer: it is read and assigned like a plain one.
//
//     image->color = Color::rgb(0xffcc00);
//     image->color = image->color->withAlpha(0.5f);
#pragma once

#include "engine/FieldReader.h"

#include <cstdint>
#include <utility>

namespace engine {

template <class T>
class Watched {
public:
    // Counts each change in a number of its owner.
    Watched(uint32_t& changes, T value = {}) : changes_(changes), value_(std::move(value)) {}
    Watched(const Watched&) = delete;

    Watched& operator=(T value) {
        if (value_ == value) return *this;
        value_ = std::move(value);
        ++changes_;
        return *this;
    }
    Watched& operator=(const Watched& other) { return *this = other.value_; }

    const T& get() const { return value_; }
    operator const T&() const { return value_; }
    // To the value, or to what it points to.
    decltype(auto) operator*() const {
        if constexpr (requires { value_.operator->(); })
            return *value_;
        else
            return (value_);
    }
    decltype(auto) operator->() const {
        if constexpr (requires { value_.operator->(); })
            return (value_);
        else
            return &value_;
    }
    explicit operator bool() const requires(!std::is_convertible_v<T, bool>) { return bool(value_); }

    template <class U>
    friend bool operator==(const Watched& a, const U& b) {
        return a.value_ == b;
    }

private:
    uint32_t& changes_;
    T value_;
};

template <class T>
void readField(const Json& json, Watched<T>& field, FieldReader& reader) {
    T value = field;
    readField(json, value, reader);
    field = std::move(value);
}

} // namespace engine
