/*
 * Ties shots to the generic database, which calls MakeTemplate for each record of the file's list
 * and keeps the pointer.
 */
#pragma once

#include "game/battle/units/databases/Database.h"
#include "game/battle/units/shots/ShootObject.h"

namespace TDCore {

/// The template of each shot.
class ShootObject_DB : public Database<ShootObject_DB, ShootObject> {
public:
    static constexpr const char *path = "DB/ShootObjects", *list = "shootObjects";
    static ShootObject* MakeTemplate(engine::Fields& f);
};

} // namespace TDCore
