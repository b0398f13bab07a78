#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Image;
}
class LocalizedTMPro;
struct GenericPopupMessage;

/// A row of a `GenericPopup`: a text with an optional icon.
class GenericPopupMessagePrefab : public engine::Component {
public:
    void SetPopupMessage(const GenericPopupMessage& message);
    void Describe(engine::Fields& f) override;

private:
    engine::Ref<LocalizedTMPro> messageTextMesh;
    engine::Ref<engine::Image> messageIconImage;
};
