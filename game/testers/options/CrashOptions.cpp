#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "game/core/testers/Option.h"
#include "game/device/DeviceInfo.h"

#include <cxxabi.h>
#include <sys/mman.h>
#include <thread>

namespace CrashOptions {
namespace {

void TouchForbiddenMemory() {
    void* page = mmap(nullptr, 1, PROT_NONE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
    *static_cast<volatile char*>(page) = 1;
}

void ThrowOnAnotherThread() {
    std::thread([] { throw std::runtime_error("This is a test crash, ignore."); }).join();
}

void SpamUncaughtExceptions() {
    engine::Log::Error("Begin exception spam");
    engine::Ref<engine::SceneObject>()->SetActive(true);
}

testers::Action Crash(const char* category, const char* name, const char* lastLine, void (*crash)()) {
    const auto run = [=] {
        if (lastLine != nullptr) engine::Log::Error("{}", lastLine);
        crash();
    };
    return {category, name, run, {.asks = "The game crashes at once, without saving.", .ends = true}};
}

constexpr const char* qa = "Temporary QA Testing";
const testers::Action actions[] = {
    {"Crash Testing", "SpamUncaughtExceptions", &SpamUncaughtExceptions},
    {"Crash Testing", "TriggerANR", &DeviceInfo::TriggerANR},
    Crash(qa, "SRCauseNativeCrash", nullptr, &TouchForbiddenMemory),
    Crash(qa, "SRCauseNativeCrash2", nullptr, &ThrowOnAnotherThread),
    Crash(qa, "SRCauseNativeCrashAccessViolation", "Sending Access Violation Crash", &TouchForbiddenMemory),
    Crash(qa, "SRCauseNativeCrashFatalError", "Sending Fatal Error Crash", [] { __builtin_trap(); }),
    Crash(qa, "SRCauseNativeCrashPureVirtualFunction", "Sending Pure Virtual Function Crash",
          [] { abi::__cxa_pure_virtual(); }),
    Crash(qa, "SRCauseNativeCrashMonoAbort", "Sending Runtime Abort Crash", [] { std::terminate(); }),
    Crash("", "SRCauseNativeCrashAbort", "Sending Abort Crash", [] { std::abort(); }),
};
const testers::Option options[] = {
    {"Crash Testing",
     "AnrWarningThreshold",
     &DeviceInfo::AnrWarningThreshold,
     &DeviceInfo::SetAnrWarningThreshold,
     {.step = 0.2, .min = 0}},
    {"Crash Testing", "DetectedANRsThisVersion", &DeviceInfo::DetectedANRs, &DeviceInfo::SetDetectedANRs},
};

} // namespace
} // namespace CrashOptions
