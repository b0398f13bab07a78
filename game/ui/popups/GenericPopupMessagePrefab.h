#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Image;
}
class LocalizedTMPro;
struct GenericPopupMessage;

/// A text with an optional icon, for example in a `GenericPopup`.
class GenericPopupMessagePrefab : public engine::Component {
public:
    void SetPopupMessage(const GenericPopupMessage& message);
    void Describe(engine::Fields& f) override;

private:
    engine::Ref<LocalizedTMPro> messageTextMesh;
    engine::Ref<engine::Image> messageIconImage;
};
