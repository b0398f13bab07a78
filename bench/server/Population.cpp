#include "bench/server/Population.h"

#include "bench/server/Crowd.h"
#include "services/backend/tree/JsonText.h"
#include "services/database/Database.h"

#include <fmt/format.h>

using namespace std::chrono_literals;
using namespace services::backend;
using Changes = services::Database::Changes;

namespace {

std::string SecretOf(int number) { return fmt::format("member{}", number); }
std::string IdOfMember(int number) { return services::realtime::UserIdOf(SecretOf(number)); }

} // namespace

Population::Member::Member(ScriptedPlayer::Stage& stage, int number)
    : number(number), script(stage, fmt::format("127.1.{}.{}", number % 200, 1 + number / 200 % 200)), timer(stage.io),
      id(IdOfMember(number)), name(fmt::format("player{}", number)), seconds(number * 7) {}

Population::Population(const std::string& serversAddress, int count, int servers, int index) : stage(serversAddress) {
    AllowManyConnections();
    constexpr int arrivingAtOnce = 200;
    for (int i = 0; i < count; ++i) {
        Arrive(members.emplace_back(stage, i * servers + index), count * servers);
        while (i + 1 - arrived > (i + 1 < count ? arrivingAtOnce : 0) && failed == 0) stage.io.run_one();
    }
}

int Population::Lost() const {
    return static_cast<int>(std::ranges::count_if(members, [](const Member& each) { return each.script.isClosed; }));
}

void Population::Ask(Member& member, Question question, CloudScript::Handler then) {
    ++member.unanswered;
    const auto asked = std::chrono::steady_clock::now();
    member.script.Ask(std::move(question), [this, &member, then, asked](const Reply& reply) {
        answerMs.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - asked).count());
        if (!reply) ++failed;
        else if (then) then(reply);
        if (--member.unanswered == 0 && isHurrying) Hurry(member);
    });
}

void Population::Arrive(Member& member, int everybody) {
    Ask(member, Introduce{SecretOf(member.number)});
    Ask(member, SignInTo{SignInTo::By::Nothing}, [this, &member, everybody](const Reply& user) {
        member.account = json::AsString(json::Find(user.text, "id")).value();
        member.token = json::AsString(json::Find(user.text, "token")).value();
        const auto profile = fmt::format(R"({{"Nickname":"{}","PhotonUserId":"{}"}})", member.name, member.id);
        Ask(member, Changes().Set("nicknames/" + member.name, profile).request);
        member.script.Ask(Listen{"inbox/" + member.id});
        for (int i = 1; i <= 5; ++i)
            member.script.Ask(Listen{"socials/" + IdOfMember((member.number + i) % everybody) + "/onlineTimestamp"});
        ++arrived;
        member.timer.expires_after(1ms * (chance() % 1000));
        Tick(member);
    });
}

void Population::Tick(Member& member) {
    member.timer.async_wait([this, &member](asio::error_code error) {
        if (error) return;
        LiveOneSecond(member);
        member.timer.expires_at(member.timer.expiry() + 1s);
        Tick(member);
    });
}

void Population::PlayHurriedly(std::chrono::steady_clock::duration duration) {
    isHurrying = true;
    for (Member& member : members)
        if (member.timer.cancel() > 0 && member.unanswered == 0) Hurry(member);
    Play(duration);
    isHurrying = false;
}

void Population::Hurry(Member& member) {
    while (member.unanswered == 0 && !member.script.isClosed) LiveOneSecond(member);
}

void Population::LiveOneSecond(Member& member) {
    const int second = ++member.seconds;
    const std::string socials = "socials/" + member.id;
    if (second % (member.number % 10 == 0 ? 2 : 15) == 0) {
        Read mailbox;
        for (const char* node : {"/friendRequests", "/rejectedRequests", "/incomingMessages"})
            mailbox.places.push_back({Place::Kind::Node, socials + node});
        Ask(member, mailbox);
    }
    if (second % 15 == 0) Ask(member, Changes().Set(socials + "/onlineTimestamp", std::to_string(second)).request);
    if (second % 300 == 0) Upload(member);
    if (second % 300 == 100) {
        Ask(member, Introduce{SecretOf(member.number)});
        Ask(member, SignInTo{SignInTo::By::Token, member.token});
    }
    if (second % 300 == 200) PlayMatch(member);
}

void Population::Upload(Member& member) {
    const std::string saves = "saves/" + member.account + '/';
    Changes copy;
    for (const std::string file : {"Save", "Inventory", "Chests", "Deals", "Quests", "Sales", "EmoteDeals"}) {
        std::string record = "{\"version\":0";
        for (int i = 0; i < 150; ++i) record += fmt::format(",\"field{}\":{}", i, chance());
        copy.Set(saves + file, record + '}').Upload(member.account + '/' + file, record);
        copy.Set(saves + "Metadata/Timestamps/" + file, std::to_string(member.seconds));
    }
    Ask(member, copy.request);
    const auto entry = fmt::format(R"({{"nickname":"{}","trophies":{}}})", member.name, chance() % 5000);
    Ask(member, Changes().Set("pvp/s1/" + member.account, entry).request);
}

void Population::PlayMatch(Member& member) {
    const std::string shelf = fmt::format("/6_0/metadata/PvP/bucket_{}", member.number % 20);
    Ask(member, Read{{{Place::Kind::Node, "cassettes" + shelf}}}, [this, &member, shelf](const Reply& found) {
        const std::vector<json::Member> recordings = json::Members(found.found.at(0).value);
        if (recordings.empty()) return;
        const std::string loses =
            fmt::format("cassettes{}/{}/player_loses", shelf, recordings[chance() % recordings.size()].name);
        Ask(member, Read{{{Place::Kind::Node, loses}}}, [this, &member, loses](const Reply& read) {
            const bool exists = read.found.at(0).exists;
            const std::string before = read.found[0].value;
            const std::int64_t count = exists ? json::AsInteger(before).value() : 0;
            // Others may have counted in the meantime, or the recording may be gone. Neither is a failure.
            ++member.unanswered;
            member.script.Ask(Changes()
                                  .Expect(loses, exists ? services::Database::Stored(before) : std::nullopt)
                                  .Set(loses, std::to_string(count + 1))
                                  .request,
                              [this, &member](const Reply&) {
                                  if (--member.unanswered == 0 && isHurrying) Hurry(member);
                              });
        });
    });

    Ask(member, Read{{{Place::Kind::Node, "cassettes_user/6_0/cassetteCount"}}});
    const std::string recording = fmt::format("PvP-User-Win-6_0-9-C150-{}-{}", member.number, member.seconds);
    const auto facts = fmt::format(R"({{"player_name":"{}","game_type":"PvP","version":"6_0","cards":"{}"}})",
                                   member.name, std::string(600, 'x'));
    Ask(member, Changes()
                    .Set("cassettes_user" + shelf + '/' + recording, facts)
                    .Upload("recordings/PvP/" + recording, std::string(20'000, 'x'))
                    .request);
    for (int i = 0; i < 5; ++i) Ask(member, Call{"/api/trackEvent", R"({"event":"match"})"});

    if (member.seconds % 900 < 300) {
        const std::string message = fmt::format("/incomingMessages/{}/{}", member.id, member.seconds);
        Ask(member, Changes().Set("socials/" + IdOfMember(member.number ^ 1) + message, "\"Hello\"").request);
    }
    if (member.seconds % 600 < 300) return;
    const std::string duel = fmt::format("lostDuels/{}-{}", member.number, member.seconds);
    Ask(member, Read{{{Place::Kind::Node, duel}}});
    Ask(member, Changes().Expect(duel, std::nullopt).Set(duel, json::Quoted(member.id)).request);
}
