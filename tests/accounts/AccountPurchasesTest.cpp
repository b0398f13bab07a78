#include "engine/core/Json.h"
#include "engine/scene/Loop.h"
#include "game/persistence/prefs/AccountPrefs.h"
#include "game/persistence/record/fields/PurchaseFields.h"
#include "game/persistence/record/fields/WalletFields.h"
#include "game/progression/chests/Chests.h"
#include "game/shop/purchases/IAPCatalog.h"
#include "game/shop/purchases/PurchaseRecords.h"
#include "services/store/OrderBook.h"
#include "tests/accounts/AccountGame.h"
#include "tests/persistence/ForgetfulDisk.h"
#include "tests/support/RepeatCount.h"

#include <csignal>
#include <fstream>
#include <random>
#include <set>
#include <sys/wait.h>

using services::Store;

namespace {

constexpr const char *annasMail = MenuPlayer::address, *bensMail = "ben@korvane.example";
constexpr const char* thingsToBuy[] = {"gems.1", "gems.3", "gems.6", "battle.pass", "sale.welcome"};
constexpr int bensMachine = 3;
using Chance = std::mt19937;

/// Records the products that players were shown, the store's orders, and each account's owner. Outlives the games.
struct Ledger {
    using Note = std::array<std::string, 4>;
    struct Sale {
        std::string buyer, product;
        int gems = 0;
    };
    std::filesystem::path file;

    template <class... Words> void Write(const Words&... words) const {
        std::ofstream out(file, std::ios::app);
        ((out << words << ' '), ...) << std::endl;
    }
    std::vector<Note> Notes() const {
        std::vector<Note> notes;
        std::ifstream lines(file);
        for (std::string line; std::getline(lines, line);) {
            std::istringstream words(line);
            for (std::string& word : notes.emplace_back()) words >> word;
        }
        return notes;
    }
    int CountOf(const std::string& kind) const {
        return std::ranges::count(Notes(), kind, [](const Note& note) { return note[0]; });
    }
    std::string OwnerOf(const std::string& account) const {
        for (const auto& [kind, id, owner, none] : Notes())
            if (kind == "account" && id == account) return owner;
        return "";
    }
    /// Returns the orders by ID. A machine's store has at most one open order for each product, so an order
    /// belongs to the machine's latest "shown" note about its product.
    std::map<std::string, Sale> Orders() const {
        std::map<std::string, Sale> shown, orders;
        for (const auto& [kind, shelf, word, gems] : Notes()) {
            if (kind == "shown") shown[shelf] = {word, shelf.substr(1), std::stoi(gems)};
            if (kind == "order") orders.try_emplace(word, shown.at(shelf));
        }
        return orders;
    }
};

/// A player who plays and buys on one of the machines.
class Customer : public MenuPlayer {
public:
    Customer(GameDriver& game, const Ledger& ledger, int machine) : MenuPlayer(game), ledger(ledger), machine(machine) {
        game.WaitUntil(&Purchaser::IsInitialized, 30, "the store");
        CloseThanks();
    }

    /// Returns who owns the progress on this machine.
    std::string Owner() const {
        const std::string account = AccountPrefs::UserUID.Get();
        return !account.empty() ? ledger.OwnerOf(account) : machine == bensMachine ? bensMail : annasMail;
    }
    /// Returns whether the player is signed in to another account than that of the progress on this machine.
    static bool IsStranger() {
        const std::string account = AccountPrefs::UserUID.Get();
        return FirebaseAuthenticator::UserSignedIn() && !account.empty() && account != FirebaseAuthenticator::UserID();
    }
    static bool IsRemembered() {
        return AccountPrefs::AutoLogin.Get() && services::GameServices::Instance().HasToken();
    }

    void Enter(const std::string& who, bool isNew = false) {
        CloseThanks();
        using Login = services::GameServices::Player;
        std::optional<services::Answer<Login>> login;
        const auto take = [&](const services::Answer<Login>& answer) { login = answer; };
        while (!login || login->failure == services::Failure::TooOften) {
            if (std::exchange(login, {})) std::this_thread::sleep_for(std::chrono::seconds(5));
            auto& service = services::GameServices::Instance();
            if (isNew) service.Register(who, password, Player().Nickname(), take);
            else service.SignInWithPassword(who, password, take);
            AwaitServer([&] { return login.has_value(); }, "the login");
        }
        Authenticator().ContinueWithLogin(login->value.value());
        AwaitServer(&FirebaseAuthenticator::UserSignedIn, "the account");
        if (isNew) ledger.Write("account", FirebaseAuthenticator::UserID(), who);
        Settle();
    }
    void Leave() {
        Authenticator().DisableAutoSignIn();
        Authenticator().UploadAndSignOut();
        AwaitServer([] { return !FirebaseAuthenticator::UserSignedIn(); }, "the last upload");
    }

    void Pay(const std::string& product) {
        for (const auto& order : services::OrderBook::Read())
            if (order.record.productId == product) return; // the store would refuse a second order
        const IAPItem item = *IAPCatalog::OnSale(product);
        const int gems = item.premiumCurrency * (PurchaseRecords::CountsDouble(item) ? 2 : 1);
        ledger.Write("shown", std::to_string(machine) + product, Owner(), gems);
        Purchaser::BuyItem(item, "");
        game.Wait(0.2);
        Store::Instance().AnswerDialog(true);
    }
    /// Grants the waiting orders, as if the player had closed the thank-you windows.
    void CloseThanks() {
        game.PlayFrames(4);
        const Chests::SkipChestOpening unseen;
        while (!Purchaser::Instance()->WaitingOrders().empty()) {
            const Order order = Purchaser::Instance()->WaitingOrders().front();
            const int gems = Player().PremiumCurrency();
            Purchaser::Instance()->FinishPurchase(order.record.orderId);
            const int drawn = Player().PremiumCurrency() - gems - order.item.premiumCurrency;
            if (!order.item.chests.empty()) NbPrefs::SetInt("drawn", NbPrefs::GetInt("drawn") + drawn);
        }
    }

    void Answer(Chance& chance) {
        const auto& question = Storage().OpenConflict();
        if (!question) return;
        const bool isOtherPlayer = question->kind == StorageController::Conflict::Kind::OtherPlayer;
        const bool mayKeepLocal = !IsStranger() && (!isOtherPlayer || Player().Arena() >= 1);
        const int answer = chance() % 5;
        if (answer == 0 && isOtherPlayer) Authenticator().CancelSignIn();
        else if (answer == 0) Storage().Postpone();
        else if (answer <= 2 && mayKeepLocal) {
            ledger.Write("local");
            Storage().KeepLocal();
        } else {
            ledger.Write("online");
            Storage().KeepCloud();
        }
    }

    /// Checks that the player has exactly what was paid for with this progress, and returns its orders.
    std::set<std::string> Check() const {
        const std::vector<std::string>& granted = Player().userDataInfo.purchases.grantedOrderIds;
        const std::set<std::string> orders(granted.begin(), granted.end());
        EXPECT_EQ(orders.size(), granted.size()) << "granted twice";
        const auto sales = ledger.Orders();
        int gems = UserDataInfo::ForNewPlayer().wallet.premiumCurrency + NbPrefs::GetInt("drawn");
        bool hasPass = false;
        for (const std::string& order : orders) {
            const Ledger::Sale& sale = sales.at(order);
            EXPECT_EQ(sale.buyer, Owner()) << sale.product << " on machine " << machine;
            gems += sale.gems;
            hasPass |= sale.product == "battle.pass";
        }
        EXPECT_EQ(Player().PremiumCurrency(), gems) << "on machine " << machine;
        EXPECT_EQ(Player().IsBattlePassUnlocked(), hasPass);
        return orders;
    }

private:
    const Ledger& ledger;
    int machine;
};

void KillAfterFrames(int frames) {
    static int left;
    left = frames;
    engine::Loop::Add(engine::Loop::Phase::Save, [] {
        if (--left == 0) raise(SIGKILL);
    });
}

} // namespace

/// Anna has two machines, and a third one that she rarely uses. The fourth is Ben's, where she is a guest.
class AccountPurchases : public AccountSync {
protected:
    void Start(int machine, const std::function<void(Customer&)>& play, bool isOnline = true) {
        SavedGame& saved = *machines[machine];
        saved.now = engine::Clock::SystemUtcTicks(); // the server's time, so that both are in the same season
        engine::WriteFile(saved.File("published-settings.json"), R"({"AutoOpenChests": false})");
        const std::string nowhere = "127.0.0.1:1" + server.address.substr(server.address.find('#'));
        setenv("KORVANE_SERVER", (isOnline ? server.address : nowhere).c_str(), 1);
        const auto startAndPlay = [&](GameDriver& game) {
            engine::Subscriber ear;
            Store::Instance().onDelivered.Subscribe(&ear, [&](const services::Receipt& receipt) {
                const auto record = engine::FromJson<services::PurchaseRecord>(receipt.json);
                ledger.Write("order", std::to_string(machine) + record.productId, record.orderId);
            });
            Customer customer(game, ledger, machine);
            play(customer);
        };
        int status = 0;
        waitpid(saved.Start(startAndPlay), &status, 0);
        EXPECT_TRUE(status == 0 || (WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL))
            << "the game has failed, see above";
        kills += WIFSIGNALED(status);
    }

    /// Plays a few random steps, during which the game may be killed.
    void PlayAtRandom(int machine, Chance& chance) {
        const bool isOnline = chance() % 4 != 0;
        const auto play = [&](Customer& customer) {
            const int steps = 2 + chance() % 8, fatalStep = chance() % 12;
            for (int step = 0; step < steps && !HasFailure(); ++step) {
                if (step == fatalStep && chance() % 2 == 0) KillAfterFrames(1 + chance() % 60);
                else if (step == fatalStep) ForgetfulDisk::KillBeforeFlush(1 + chance() % 30);
                switch (chance() % 8) {
                case 0:
                case 1:
                    if (!customer.IsStranger()) customer.Pay(thingsToBuy[chance() % std::size(thingsToBuy)]);
                    break;
                case 2: customer.Answer(chance); break;
                case 3:
                case 4:
                    if (isOnline && customer.IsRemembered()) customer.Settle();
                    customer.Answer(chance);
                    break;
                case 5:
                    if (!isOnline) break;
                    if (!FirebaseAuthenticator::UserSignedIn())
                        customer.Enter(machine == bensMachine && chance() % 2 == 0 ? bensMail : annasMail);
                    else if (machine == bensMachine) customer.Leave();
                    break;
                case 6: Player().IncrementTrophyCount(100); break;
                default: customer.game.PlayFrames(chance() % 60);
                }
                if (chance() % 3 == 0) continue;
                customer.CloseThanks();
                customer.Check();
            }
        };
        Start(machine, play, isOnline);
    }

    /// Replaces the machine's progress with the account's, and returns its orders.
    std::set<std::string> TakeCloudProgress(int machine, const std::string& who) {
        const std::filesystem::path note = first.File("orders");
        Start(machine, [&](Customer& customer) {
            if (FirebaseAuthenticator::UserSignedIn() && ledger.OwnerOf(FirebaseAuthenticator::UserID()) != who)
                customer.Leave();
            if (!customer.IsRemembered()) customer.Enter(who);
            customer.Settle();
            customer.Storage().KeepCloud();
            customer.Settle();
            customer.CloseThanks();
            customer.Upload();
            engine::WriteFile(note, engine::ToJson(customer.Check()));
        });
        return engine::FromJson<std::set<std::string>>(engine::ReadFile(note).bytes);
    }

    SavedGame third, bens;
    SavedGame* const machines[4] = {&first, &second, &third, &bens};
    const Ledger ledger{first.File("../ledger")};
    int kills = 0;
};

/// Set `KORVANE_PAID_SESSIONS=40` to start the game more often, and `KORVANE_SEED` for other random steps.
TEST_F(AccountPurchases, AreGrantedOnceToTheirBuyer) {
    const int sessions = RepeatCount("KORVANE_PAID_SESSIONS", 8), seed = RepeatCount("KORVANE_SEED", 12);
    Chance chance(seed);
    for (const int machine : {0, bensMachine})
        Start(machine, [&](Customer& customer) {
            customer.Pay(thingsToBuy[(seed + machine) % std::size(thingsToBuy)]);
            customer.Enter(machine == bensMachine ? bensMail : annasMail, true);
        });
    create_directory(first.File("unwatched"));
    const ForgetfulDisk disk(first.File("unwatched")); // skips the real `fsync`
    for (int session = 0; session < sessions && !HasFailure(); ++session) {
        SCOPED_TRACE(fmt::format("session {}", session));
        Chance ofSession(chance());
        PlayAtRandom(std::array{0, 0, 0, 1, 1, 1, 2, bensMachine, bensMachine}[ofSession() % 9], ofSession);
    }
    // Each machine uploads what Anna has paid for there.
    for (const int machine : {bensMachine, 2, 1, 0}) TakeCloudProgress(machine, annasMail);
    for (const auto& [machine, who] : {std::pair(1, annasMail), std::pair(bensMachine, bensMail)}) {
        const std::set<std::string> granted = TakeCloudProgress(machine, who);
        for (const auto& [order, sale] : ledger.Orders())
            EXPECT_EQ(granted.contains(order), sale.buyer == who) << who << ": " << sale.product << ' ' << order;
    }
    std::cout << fmt::format("{} orders, {} kills, {} times the local progress was kept and {} times the online one\n",
                             ledger.Orders().size(), kills, ledger.CountOf("local"), ledger.CountOf("online"));
}
