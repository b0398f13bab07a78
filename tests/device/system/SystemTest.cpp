#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "game/core/NbGameManager.h"
#include "game/device/Geoloc.h"
#include "game/device/system/AndroidDeviceInfo.h"
#include "game/device/system/IOSDeviceInfo.h"
#include "game/device/system/LowSpecMode.h"
#include "game/device/system/SystemFontChecker.h"
#include "game/device/system/ThemeDetector.h"
#include "game/links/SupportMail.h"
#include "game/liveops/StartupTracking.h"
#include "game/ui/framework/NbModal.h"
#include "game/ui/popups/NativeDialog.h"
#include "services/eventlog/EventLog.h"
#include "services/mail/MailProgram.h"
#include "tests/testers/FakeMachine.h"
#include "tests/testers/TestersGame.h"

#include <gtest/gtest.h>
#include <netinet/in.h>
#include <thread>

namespace {

/// Waits for something that another thread or process does. Game time alone would run ahead of it.
void WaitForOutside(GameDriver& game, const std::function<bool()>& test) {
    while (!test()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        game.PlayFrames();
    }
}

TEST(SupportMail, OpensWithExportOrSaysWhereItIs) {
    GameDriver game;
    game.StartGame();
    const auto folder = engine::Folders::Temporary();
    const std::string subject = "$(reboot); \"Help\"";
    services::MailProgram::opener = folder / "opener";
    engine::WriteFile(folder / "opener",
                      "#!/bin/sh\nprintf '%s|' \"$@\" > \"$0.new\" && mv \"$0.new\" \"$0.called\"\n");
    std::filesystem::permissions(folder / "opener", std::filesystem::perms::owner_all);

    SupportMail::OpenContactEmail(subject);
    WaitForOutside(game, [&] { return std::filesystem::exists(folder / "opener.called"); });
    const std::string arguments = engine::ReadFile(folder / "opener.called").bytes;
    EXPECT_TRUE(arguments.starts_with("--utf8|--subject|" + subject + "|--body|")) << arguments;
    const std::string saves = folder / "sessionInfo-";
    EXPECT_NE(arguments.find("|--attach|" + saves), std::string::npos) << arguments;
    EXPECT_TRUE(arguments.ends_with(".dat|support@korvane.example|")) << arguments;

    services::MailProgram::opener = folder / "missing";
    SupportMail::OpenContactEmail("Help");
    WaitForOutside(game, [] { return NativeDialog::Current() != nullptr; });
    EXPECT_NE(NativeDialog::Current()->message.find(saves), std::string::npos);
    EXPECT_TRUE(std::ranges::any_of(services::EventLog::Entries(), [](const auto& entry) {
        return entry.name.starts_with("mailto:support@korvane.example?subject=Help&body=");
    }));
}

/// A web server on the loopback that handles one request for each of its answers.
class TinyWebServer {
public:
    explicit TinyWebServer(std::vector<std::pair<int, std::string>> answers) {
        sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof(place);
        auto* any = reinterpret_cast<sockaddr*>(&place);
        if (bind(listener, any, size) != 0 || listen(listener, 2) != 0 || getsockname(listener, any, &size) != 0)
            throw std::runtime_error("no port");
        address = fmt::format("http://127.0.0.1:{}", ntohs(place.sin_port));
        setenv("no_proxy", "127.0.0.1", 1);
        serving = std::thread([this, answers] {
            for (const auto& [status, body] : answers) Serve(status, body);
        });
    }
    /// Waits until all answers are sent, and returns the method and path of the last request.
    std::string Finish() {
        serving.join();
        close(listener);
        return request.substr(0, request.find(" HTTP"));
    }
    std::string address;

private:
    void Serve(int status, const std::string& body) {
        const int client = accept(listener, nullptr, nullptr);
        request.clear();
        for (char letter = 0; !request.ends_with("\r\n\r\n") && read(client, &letter, 1) == 1;) request += letter;
        const std::string answer = fmt::format("HTTP/1.0 {} \r\n\r\n{}", status, body);
        send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
        close(client);
    }
    const int listener = socket(AF_INET, SOCK_STREAM, 0);
    std::string request;
    std::thread serving;
};

TEST(CountryLookup, AsksOnlyForValidAddresses) {
    TestersGame game;
    SROptions::Press("LookUpCountry");
    WaitForOutside(game, [] { return !Geoloc::CountryCode.empty(); });
    EXPECT_EQ(Geoloc::CountryCode, "Error") << "the shipped game has no service to ask";

    const struct {
        std::vector<std::pair<int, std::string>> answers;
        const char *code, *lastRequest;
    } cases[] = {{{{200, "192.0.2.7\n"}, {200, "NZ\n"}}, "NZ", "GET /192.0.2.7/country"},
                 {{{200, "2001:db8::1"}, {429, "Slow down"}}, "Error", "GET /2001:db8::1/country"},
                 {{{200, "../admin?"}}, "Error", "GET /"}};
    game.ExpectError("isn't an IP address");
    for (const auto& each : cases) {
        TinyWebServer server(each.answers);
        Geoloc::CountryCode.clear();
        NbGameManager::RunCoroutine(Geoloc::SetCountry(server.address, server.address));
        WaitForOutside(game, [] { return !Geoloc::CountryCode.empty(); });
        EXPECT_EQ(Geoloc::CountryCode, each.code);
        EXPECT_EQ(server.Finish(), each.lastRequest);
    }
}

TEST(DeviceExclusion, RecordsReasonButExcludesNobody) {
    GameDriver game;
    game.StartGame();
    std::string& reasons = StartupTracking::Instance()->deviceExclusionReasonStr;
    const DeviceExclusionInfo rules{2048, 26, {"a10", " "}};
    const std::tuple<const char*, int, int, const char*> devices[] = {{"Brick-A 10 S", 1024, 20, "DeviceBan_"},
                                                                      {"Slate", 1024, 20, "MemorySize_"},
                                                                      {"Slate", 0, 20, "SDKVersion_"},
                                                                      {"Slate", 2048, 0, ""}};
    for (const auto& [name, memory, apiLevel, reason] : devices) {
        reasons.clear();
        EXPECT_EQ(DeviceInfo::IsExcluded(&rules, name, memory, apiLevel), *reason != '\0');
        EXPECT_EQ(reasons, reason);
    }

    FakeMachine machine;
    machine.Write("sys/devices/virtual/dmi/id/product_name", "SAMSUNG Slate 3");
    NbGameManager::settings.additionalExcludedDevices = "other,, Slate-3 ";
    EXPECT_FALSE(DeviceInfo::IsCurrentDeviceExcluded());
    EXPECT_EQ(reasons, "DeviceBan_");
    EXPECT_TRUE(AndroidDeviceInfo::IsSamsung());
}

TEST(DeviceUtilities, ParseModelsAndFontScales) {
    for (const auto& [identifier, parsed] : {std::pair("iPhone12,8", "[iPhone m:12 sm:8 t:Phone]"),
                                             {"iPad8,1 Pro", "[iPad m:8 sm:1 t:Tablet]"},
                                             {"iPhone", "[iPhone m:0 sm:0 t:Phone]"},
                                             {"x86_64", "[NONE m:-1 sm:-1 t:Other]"}})
        EXPECT_EQ(IOSDeviceInfo::ParseInfo(identifier).ToString(), parsed);
    using enum SystemFontSize;
    for (const auto& [scale, size] :
         {std::pair(0.85f, Small), {0.9f, Medium}, {1.15f, Medium}, {1.3f, Large}, {1.31f, ExtraLarge}})
        EXPECT_EQ(SystemFontChecker::GetSystemFontSize(scale), size) << scale;
}

TEST(DeviceUtilities, HandleThemeShadowsAndBackKey) {
    unsetenv("DBUS_SESSION_BUS_ADDRESS");
    TestersGame game;
    static int checks = 0;
    ThemeDetector::OnThemeChange.Subscribe(+[](ThemeDetector::SystemTheme) { ++checks; });
    SROptions::Set("DetectDesktopLook", true);
    WaitForOutside(game, [] { return checks == 1; });
    game.Focus(true);
    WaitForOutside(game, [] { return checks == 2; });
    EXPECT_EQ(SROptions::Get<std::string>("DesktopLook"), "LIGHT, letters Medium (x 1)");

    for (const bool isHighEnd : {true, false}) {
        DeviceInfo::isHighEndDevice = isHighEnd;
        auto* mode = engine::SceneObject::Create("Pitch")->AddComponent<LowSpecMode>();
        mode->ball_shadow = engine::SceneObject::Create("Shadow");
        game.PlayFrames();
        EXPECT_EQ(mode->ball_shadow->IsActive(), isHighEnd);
    }

    const auto asks = [] { return engine::SceneManager::FindObject("Prompt/Stay") != nullptr; };
    SROptions::Set("BackKeyAsksToQuit", true);
    game.PlayFrames();
    game.PressKey(engine::Key::Escape);
    game.Wait(0.5);
    EXPECT_TRUE(NbModal::ModalOpen());
    EXPECT_FALSE(asks()) << "the menu asks in a window of its own";
    game.LoadScene("MainUnseen");
    game.PressKey(engine::Key::Escape);
    EXPECT_TRUE(asks());
}

} // namespace
