// Asks how often to exchange, and tells what that costs.
#pragma once

#include "data/Shop.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "shell/dialogs/Popup.h"

class CShopExchangeDialog : public Popup {
public:
    // Shows the goods, and the price of so many exchanges.
    void SetExchangeInfo(const CTShopItem& item, int exchangeNum);

    void OnSliderValueChange(float value);
    void Plus() { Slider->setValue(Slider->value() + 1); }
    void Minus() { Slider->setValue(Slider->value() - 1); }
    void Exchange();
    void Cancel() { close(); }

    engine::Ref<engine::Object> Info, UnitPrice, PossessionNum;
    engine::Ref<engine::Button> ExchangeButton, PlusButton, MinusButton;
    engine::Ref<engine::Slider> Slider;
    engine::Ref<engine::Text> ExchangeNumText;
    engine::Ref<engine::Object> Notice_Exchange, Notice_Present, Notice_Shortage, Notice_Finished;
    engine::Ref<engine::Text> Notice_Fragments;

    REFLECT(CShopExchangeDialog, Info, UnitPrice, PossessionNum, ExchangeButton, PlusButton, MinusButton,
        Slider, ExchangeNumText, Notice_Exchange, Notice_Present, Notice_Shortage, Notice_Finished,
        Notice_Fragments, OnSliderValueChange, Plus, Minus, Exchange, Cancel)

private:
    void showGoods();
    void showPrice(int price, int held);
    void showNotice(bool isFinished);
    void offerGems();

    CTShopItem m_item;
    int lastNum = 1;          // the count that is shown
    bool exchangePoss = true; // the player can pay that much
};
