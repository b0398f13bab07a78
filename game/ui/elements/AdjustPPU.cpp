#include "game/ui/elements/AdjustPPU.h"

#include "engine/ui/Image.h"
#include "game/device/DeviceInfo.h"

static const engine::Registered<AdjustPPU> registeredAdjustPPU;

void AdjustPPU::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("phone", phone)("tablet", tablet);
}

void AdjustPPU::Adjust() {
    if (auto* image = GetComponent<engine::Image>()) image->borderScale = DeviceInfo::IsDeviceTablet() ? tablet : phone;
}
