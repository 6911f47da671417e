/*
 * Takes addresses apart with libcurl's own parser and judges them by scheme and host. What cannot
 * be parsed yields empty parts, which match no allowed scheme or host.
 */
#include "engine/net/Address.h"

#include <curl/curl.h>

#include <memory>

namespace engine::Address {
namespace {

// Empty for what is no address.
std::string part(const std::string& address, CURLUPart which) {
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), curl_url_cleanup);
    char* text = nullptr;
    if (curl_url_set(url.get(), CURLUPART_URL, address.c_str(), 0) != CURLUE_OK ||
        curl_url_get(url.get(), which, &text, CURLU_DEFAULT_PORT) != CURLUE_OK)
        return {};
    // The text belongs to libcurl and is copied before it is freed.
    const std::string copy(text);
    curl_free(text);
    return copy;
}

} // namespace

bool isSafe(const std::string& address) {
    const std::string scheme = part(address, CURLUPART_SCHEME);
    return scheme == "https" || (scheme == "http" && isHere(address));
}

bool isHere(const std::string& address) {
    const std::string host = part(address, CURLUPART_HOST);
    // The whole host must match, so "localhost.example" doesn't count. libcurl keeps the brackets
    // around an IPv6 host.
    return host == "localhost" || host == "127.0.0.1" || host == "[::1]";
}

std::string origin(const std::string& address) {
    const std::string host = part(address, CURLUPART_HOST);
    return host.empty()
               ? ""
               : part(address, CURLUPART_SCHEME) + "://" + host + ":" + part(address, CURLUPART_PORT);
}

} // namespace engine::Address
