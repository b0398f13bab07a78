#include "game/ui/kit/Parts.h"

#include "engine/ui/Image.h"
#include "engine/ui/widgets/Slider.h"
#include "game/core/texts/AmountText.h"
#include "game/ui/localization/LocalizedTMPro.h"

#include <fmt/core.h>

engine::SceneObject& Parts::operator[](std::string_view path) const {
    if (engine::SceneObject* part = piece.Find(path)) return *part;
    throw std::out_of_range(fmt::format("{} has no {}", piece.Path(), path));
}

void Parts::Text(std::string_view path, const LocText& text) const {
    (*this)[path].SetActive(!text.IsEmpty());
    if (!text.IsEmpty()) Get<LocalizedTMPro>(path).Show(text);
}

void Parts::Picture(std::string_view path, const engine::Picture& picture) const {
    (*this)[path].SetActive(!picture.Name().empty());
    Get<engine::Image>(path).SetPicture(picture);
}

void Parts::Bar(std::string_view path, int done, int needed) const {
    Get<engine::Slider>(path).SetValue(needed > 0 ? static_cast<float>(done) / static_cast<float>(needed) : 1);
    Parts((*this)[path]).Text("Label", LocText::Final(GroupedText(std::min(done, needed)) + "/" + GroupedText(needed)));
}
