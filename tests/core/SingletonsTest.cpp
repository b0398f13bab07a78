#include "game/core/singletons/AbstractSingleton.h"
#include "game/core/singletons/DDOL.h"
#include "game/core/singletons/Singleton.h"
#include "game/core/singletons/StrictSingleton.h"
#include "tests/support/GameDriver.h"

#include <gtest/gtest.h>
#include <thread>

using namespace engine;

class Bank : public Singleton<Bank> {};
class Mayor : public StrictSingleton<Mayor> {};

namespace {

struct Singletons : testing::Test {
    GameDriver game;
    std::function<void()> build = [] {};
    void SetUp() override {
        SceneManager::SetBuilder([this](const std::string&) { build(); }, [](const std::string&) { return true; });
    }
    /// Loads another scene, in which `make` creates the objects.
    void Change(std::function<void()> make = [] {}) {
        build = std::move(make);
        game.LoadScene("Any");
    }
};

TEST_F(Singletons, LazyOneIsCreatedOnceAndSurvivesScene) {
    EXPECT_FALSE(Bank::Available());
    Bank* bank = Bank::Instance();
    EXPECT_EQ(bank->object->name, "Bank (Singleton)");
    Change();
    EXPECT_EQ(Bank::Instance(), bank);

    Bank* second = SceneObject::Create("Second")->AddComponent<Bank>();
    EXPECT_FALSE(second->IsEnabled());
    EXPECT_EQ(Bank::Instance(), bank);

    Bank::Retire();
    EXPECT_FALSE(Bank::Available());
    EXPECT_EQ(Bank::Instance(), nullptr);
}

TEST_F(Singletons, LazyOneIsFoundWhileInactive) {
    SceneObject* object = SceneObject::Create("Sleeping");
    object->SetActive(false);
    const Bank* bank = object->AddComponent<Bank>();
    EXPECT_EQ(Bank::Instance(), bank);
}

TEST_F(Singletons, StrictOneMustBeInSceneAndFirstWins) {
    EXPECT_FALSE(Mayor::Available());
    try {
        Mayor::Instance();
        FAIL();
    } catch (const std::logic_error& error) {
        EXPECT_STREQ(error.what(), "Tried to access StrictSingleton Instance before it was initialized!");
    }
    const auto place = [] { SceneObject::Create("Mayor")->AddComponent<Mayor>(); };
    Change(place);
    const Mayor* first = Mayor::Instance();
    Change(place); // the scene is loaded again
    EXPECT_EQ(Mayor::Instance(), first);
    const auto all = SceneManager::FindAll<Mayor>();
    ASSERT_EQ(all.size(), 2u);
    EXPECT_EQ(std::count_if(all.begin(), all.end(), [](const Mayor* each) { return each->IsEnabled(); }), 1);
    Change();
    EXPECT_EQ(SceneManager::FindAll<Mayor>().size(), 1u) << "the second must be destroyed with its scene";
}

TEST_F(Singletons, UnkeptStrictOneIsDestroyedWithScene) {
    Change([] {
        SceneObject* object = SceneObject::Create("Mayor");
        object->AddComponent<Mayor>()->autoFlagDDOL = false;
    });
    EXPECT_TRUE(Mayor::Available());
    Change();
    EXPECT_FALSE(Mayor::Available());
}

TEST(PlainSingletons, AreCreatedOnceByManyThreads) {
    static std::atomic<int> inits = 0;
    struct Ledger : AbstractSingleton<Ledger> {
        void Init() override { ++inits; }
    };
    std::vector<std::thread> threads;
    for (int i = 0; i < 8; ++i) threads.emplace_back([] { Ledger::Instance(); });
    for (std::thread& thread : threads) thread.join();
    EXPECT_EQ(inits, 1);
}

TEST_F(Singletons, KeptObjectReplacesItsCopies) {
    const auto place = [] {
        SceneObject* object = SceneObject::Create("App");
        object->tag = "App";
        object->AddComponent<DDOL>()->uniqueTagForThisDDOL = "App";
        SceneObject::Create("Untagged")->AddComponent<DDOL>();
    };
    Change(place);
    const std::vector<SceneObject*> first = SceneManager::FindAllWithTag("App");
    Change(place);
    EXPECT_EQ(first.size(), 1u);
    EXPECT_EQ(SceneManager::FindAllWithTag("App"), first);
    Change();
    EXPECT_EQ(SceneManager::FindObject("Untagged"), nullptr);
}

} // namespace
