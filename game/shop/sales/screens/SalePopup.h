#pragma once

#include "game/shop/sales/CurrentSale.h"
#include "game/ui/framework/NbWindow.h"

/// A popup in which the merchant offers one sale.
class SalePopup : public engine::Component {
public:
    /// `origin` is for reports.
    static void Show(const CurrentSale& sale, const std::string& origin, std::function<void()> onCancel = {});

    void Describe(engine::Fields& f) override;

private:
    void Cancel();
    /// Calls `answer` unless the player has already answered.
    void Answer(const std::function<void()>& answer);

    std::function<void()> cancelCallback;
    bool hasAnswered = false;
};
