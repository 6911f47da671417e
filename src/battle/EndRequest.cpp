/*
 * Takes a request with its callbacks and passes straight to toCome(), using none of them.
 */
#include "battle/EndRequest.h"

#include "battle/rules/ToCome.h"

void EndRequest::send(engine::Living&, std::function<void(engine::Callback<void(int)>)>,
    std::function<bool(int)>, engine::Callback<void(int)>, engine::Callback<void()>) {
    toCome();
}
