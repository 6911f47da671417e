// Bytes that several share without a copy: a text of their own, or a file as it lies on the disk.
#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace engine {

class Bytes {
public:
    Bytes() = default;
    Bytes(std::string own) {
        const auto kept = std::make_shared<const std::string>(std::move(own));
        view_ = *kept;
        keeper_ = kept;
    }
    // Some that live as long as their keeper does.
    Bytes(std::shared_ptr<const void> keeper, std::string_view bytes)
        : keeper_(std::move(keeper)), view_(bytes) {}

    operator std::string_view() const { return view_; }
    const char* data() const { return view_.data(); }
    size_t size() const { return view_.size(); }

private:
    std::shared_ptr<const void> keeper_;
    std::string_view view_;
};

} // namespace engine
