#include "game/battle/screens/kit/FadeOutText.h"

#include "engine/ui/Motions.h"

namespace TDCore {

static const engine::Registered<FadeOutText> registeredFadeOutText;

void FadeOutText::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("textElement", textElement);
}

void FadeOutText::ShowText(const std::string& message, float fadeSeconds, const engine::Color& color,
                           float pauseSeconds, float scaleInSeconds) {
    if (!IsActive()) return;
    textElement->SetText(message);
    textElement->color = color;
    textElement->Transform().SetLocalScale(0);
    showing.Kill();
    showing =
        engine::Tween::Start(this, engine::ScaleTo(*textElement->object, 1, scaleInSeconds).With(engine::Ease::OutBack))
            .AppendInterval(pauseSeconds)
            .Append(engine::AlphaTo(*textElement, 0, fadeSeconds).With(engine::Ease::Linear))
            .OnComplete([this] { textElement->SetText({}); })
            .UseGameTime();
}

} // namespace TDCore
