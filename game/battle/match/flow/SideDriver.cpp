/*
 * Creates a side's driver from the name of its class, and lets it play in each step until the
 * match is over.
 */
#include "game/battle/match/flow/SideDriver.h"

#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"

namespace TDCore {

SideDriver& SideDriver::Seat(std::string_view className, bool isPlayer, engine::SceneObject& match) {
    const engine::ComponentType* type = engine::ComponentType::Find(className);
    engine::SceneObject* seat = engine::SceneObject::Create(isPlayer ? "PlayerDriver" : "OpponentDriver", &match);
    // Inactive while it is put together, so that the driver has its side and its seed before it is
    // activated.
    seat->SetActive(false);
    auto* driver = type != nullptr ? dynamic_cast<SideDriver*>(seat->AddComponent(*type)) : nullptr;
    if (driver == nullptr) throw std::invalid_argument(std::string(className) + " isn't a SideDriver");
    driver->isPlayer = isPlayer;
    // The side is part of the seed, so two drivers in one match draw different numbers.
    driver->chance.Seed(std::uint64_t{GameController::match.seed} << 32 | (isPlayer ? 1 : 2));
    seat->SetActive(true);
    return *driver;
}

void SideDriver::OnStep() {
    if (!GameControl::IsGameOver()) Play();
}

} // namespace TDCore
