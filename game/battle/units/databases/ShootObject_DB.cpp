/*
 * Builds the template of a shot. The record's type picks the layout to copy, the record then fills
 * the component, and an optional colour replaces the gradient of its lines.
 */
#include "game/battle/units/databases/ShootObject_DB.h"

#include "engine/world/LineRenderer.h"

#include <optional>

namespace TDCore {

ShootObject* ShootObject_DB::MakeTemplate(engine::Fields& f) {
    static constexpr const char* looks[] = {"battle/shots/Projectile", "battle/shots/Beam", "battle/shots/Effect",
                                            "battle/shots/Lightning"};
    std::size_t type = 0;
    std::optional<engine::Color> colour; // for beams and lightning only
    f("type", type)("colour", colour);
    // The type has to be read before this, as it selects the layout. Numbers beyond the list use
    // the last look: type 9 becomes index 3, lightning.
    auto* shot = MakeTemplateOf<ShootObject>(f, looks[std::min(type, std::size(looks) - 1)]);
    shot->object->name = shot->name;
    shot->visControl.TakeParts(*shot->object);
    const bool isDrawn = shot->type == ShootObject::Type::Beam || shot->type == ShootObject::Type::Lightning;
    if (isDrawn && shot->visControl.lineRenderers.empty())
        engine::Log::Warning("{} type shoot-object hasn't been assigned any LineRenderer", engine::NameOf(shot->type));
    // Without a colour in the record, the lines keep the gradient they have. Otherwise both ends
    // get the same colour.
    for (const auto& line : shot->visControl.lineRenderers)
        if (colour) line->colorAlong = engine::Gradient(*colour, *colour);
    return shot;
}

} // namespace TDCore
