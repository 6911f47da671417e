// What one screen tells the next one, by key. Numbers and names travel as ints or texts; records and lists as
// they are.
#pragma once

#include "engine/Component.h"

#include <any>
#include <map>
#include <memory>
#include <string>

class SceneParams {
public:
    SceneParams() = default;
    SceneParams(std::initializer_list<std::pair<const std::string, engine::Value>> values)
        : values_(values) {}

    void set(const std::string& key, engine::Value value) { values_[key] = std::move(value); }
    bool has(const std::string& key) const { return values_.contains(key); }
    bool empty() const { return values_.empty(); }

    // The value as a text or number, whichever way it was given; the fallback when it is missing.
    std::string text(const std::string& key, const std::string& fallback = "") const;
    int number(const std::string& key, int fallback = 0) const;

    // The value as the very type that was stored; none otherwise.
    template <class T>
    const T* get(const std::string& key) const {
        const auto found = values_.find(key);
        return found == values_.end() ? nullptr : std::any_cast<T>(&found->second);
    }

private:
    std::map<std::string, engine::Value> values_;
};

using SceneParamsRef = std::shared_ptr<SceneParams>;

inline SceneParamsRef sceneParams(std::initializer_list<std::pair<const std::string, engine::Value>> values) {
    return std::make_shared<SceneParams>(values);
}
