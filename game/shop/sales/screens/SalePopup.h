#pragma once

#include "game/ui/framework/NbWindow.h"
#include "game/shop/sales/CurrentSale.h"

/// The merchant offers one sale.
class SalePopup : public engine::Component {
public:
    /// The origin is for the reports.
    static void Show(const CurrentSale& sale, const std::string& origin, std::function<void()> onCancel = {});

    void Describe(engine::Fields& f) override;

private:
    void Cancel();
    /// Runs the first answer only.
    void Answer(const std::function<void()>& answer);

    std::function<void()> cancelCallback;
    bool hasAnswered = false;
};
