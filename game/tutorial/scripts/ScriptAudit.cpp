/*
 * Checks lessons and dialogs for mistakes that would otherwise show up only while they are played.
 * Each asset is read and walked step by step or line by line; the kind of each entry selects a
 * form, and the entry's parameters are compared with that form letter by letter. A parameter that
 * names a dialog leads on to that dialog. Two sets are shared by the whole run: the assets already
 * visited and the text tags already used. Problems are reported through `check`, and the audit
 * goes on after them, so one run can report many.
 */
#include "game/tutorial/scripts/ScriptAudit.h"

#include "game/battle/match/MatchDescription.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/bundles/CatalogCheck.h"
#include "game/persistence/record/fields/TutorialProgress.h"
#include "game/quests/Quest.h"
#include "game/tutorial/scripts/ScriptedRecording.h"

// A form describes the parameters of a script's entry, with one letter for each. Those after "|" are optional.
//   i whole number    f number    b flag    s any text    t a text that the player reads
//   c card, or below 0    n node, or below 0    k place in a deck    C N K I lists of these, joined by "_"
//   d dialog    r recording, followed by its metadata    m match type    a asset timing    v variable type
//   q quest category    y quest type
namespace {

// Nodes are numbered from 0, so 14 is the highest that passes.
constexpr int nodesOfBoard = 15;

// An empty form means that the entry takes no parameters at all, so a timing that isn't listed
// here is reported as soon as it has one. "m|cc" takes a match type and up to two cards.
std::string_view FormOf(TriggerTiming timing) {
    using enum TriggerTiming;
    switch (timing) {
    case SpecificCardEarned: return "c";
    case DetermineReward:
    case ChestOpened: return "i";
    case StartMatchmaking: return "m|cc";
    default: return "";
    }
}

// None of these forms has optional parameters, so the number must match exactly: "cii" takes a
// card and two whole numbers, no more and no less.
std::string_view FormOf(TutorialDB::TriggerCondition condition) {
    using enum TutorialDB::TriggerCondition;
    // Built on the first call and kept, because the function returns views and is called for every
    // condition that is audited.
    static const std::map<TutorialDB::TriggerCondition, std::string_view> forms{{SpecificPlayerLocked, "cii"},
                                                                                {ArenaRange, "ii"},
                                                                                {CassetteQueueEmpty, "bb"},
                                                                                {TrophyRange, "ii"},
                                                                                {Wins, "i"},
                                                                                {SpecificPlayerRoster, "cbi"},
                                                                                {ChestInSlot, "ii"},
                                                                                {CanClaimArenaReward, "i"},
                                                                                {PlayerUpgradable, "c"},
                                                                                {TutorialProgress, "si"},
                                                                                {SpecificQuestComplete, "ii"},
                                                                                {PlayerIsLevel, "ci"},
                                                                                {CoinRange, "ii"}};
    return forms.contains(condition) ? forms.at(condition) : "";
}

// The forms of lesson events are the only ones with the letter "t", so only these events need a
// tag for their texts. A type without an entry takes no parameters; a new type that has some must
// be added here, or each use of it is reported.
std::string_view FormOf(TutorialDB::TutorialEventType type) {
    using enum TutorialDB::TutorialEventType;
    // Positions matter, since the letter at a position describes the parameter with the same
    // index. "i|cffff" takes one to six parameters: a number, then perhaps a card, then up to four
    // decimals.
    static const std::map<TutorialDB::TutorialEventType, std::string_view> forms{{RunTutorialAsset, "da"},
                                                                                 {RunCoopTutorialAsset, "da"},
                                                                                 {DisplayMessage, "t|ffb"},
                                                                                 {ForceGame, "|m"},
                                                                                 {GrantGameWinChest, "ii"},
                                                                                 {DisplayPopup, "ttt"},
                                                                                 {HighlightChestWindow, "|tttffbb"},
                                                                                 {SendTrackingEvent, "|s"},
                                                                                 {UnlockStartedEvent, "tt|ff"},
                                                                                 {UnlockReadyEvent, "s|ff"},
                                                                                 {BonusCardsInChest, "CI|b"},
                                                                                 {HighlightCard, "i|cffff"},
                                                                                 {ScrollToCard, "c|i"},
                                                                                 {HighlightUpgradeButton, "|ffff"},
                                                                                 {HighlightSelectButton, "|ffff"},
                                                                                 {HighlightQuest, "|fftffi"},
                                                                                 {AddCustomQuest, "iiqyiisiissbb"},
                                                                                 {CustomHighlight, "|ffffb"},
                                                                                 {OverrideGameWinChest, "i"},
                                                                                 {HighlightSwapArea, "|ffff"},
                                                                                 {BoostCardChance, "ciibc"},
                                                                                 {QueueCassette, "rs|fb"},
                                                                                 {QueueOpponent, "siifib|cicicicici"},
                                                                                 {ShowSale, "s"},
                                                                                 {SetPlayerPref, "svs"},
                                                                                 {CloseWindow, "s"},
                                                                                 {HighlightArenaRoad, "|ffff"},
                                                                                 {HighlightArenaReward, "iffff"},
                                                                                 {SetMinTrophies, "i"},
                                                                                 {OverrideEconomyGrant, "i|ii"},
                                                                                 {OverrideTrophyLoss, "i"},
                                                                                 {ShowTab, "i"},
                                                                                 {HighlightTab, "i"},
                                                                                 {ControlUIElements, "bbbbb"},
                                                                                 {SetTutorialBar, "fftt"},
                                                                                 {OverrideMenuCanvasContent, "bbbbbi"},
                                                                                 {FlagAsVisual, "b"},
                                                                                 {ScrollShop, "i|b"},
                                                                                 {HighlightShopChest, "i|ffff"},
                                                                                 {OverrideChestPrice, "ii"},
                                                                                 {SetCoopTickets, "i"},
                                                                                 {GrantGems, "i"},
                                                                                 {OverrideDailyDeal, "isiib"},
                                                                                 {HighlightDailyDeal, "i"}};
    return forms.contains(type) ? forms.at(type) : "";
}

// This enum is separate from the one of the lessons, even where names are the same, so the two
// tables must be kept up to date separately.
std::string_view FormOf(DialogDB::TutorialEventType type) {
    using enum DialogDB::TutorialEventType;
    // In a form with "r", the "s" after it must stay required and directly behind it, because the
    // check of the recording reads the next parameter as metadata.
    static const std::map<DialogDB::TutorialEventType, std::string_view> forms{{EnableBuild, "|iibb"},
                                                                               {SpawnWave, "|iiiiff"},
                                                                               {QueueBuild, "KN"},
                                                                               {QueueMerge, "K"},
                                                                               {PlayCassette, "rs"},
                                                                               {DisableBuild, "|i"},
                                                                               {EnableMerge, "|Nb"},
                                                                               {EnablePerks, "|ibb"},
                                                                               {DisablePerks, "|b"},
                                                                               {SetHammers, "|i"},
                                                                               {SetHearts, "|i"},
                                                                               {EnableOpponent, "|sii"},
                                                                               {OpponentNickname, "s|ii"},
                                                                               {TransferCreep, "|b"},
                                                                               {StartGame, "|bb"},
                                                                               {SendTrackingEvent, "|s"},
                                                                               {PlayMusic, "i"},
                                                                               {FlagTutorialStep, "i"},
                                                                               {SkipButtonStatus, "|b"},
                                                                               {AllowLineSkipping, "|b"},
                                                                               {BuildTower, "bknii"},
                                                                               {MergeTower, "bnnkni"},
                                                                               {PurchaseUpgrade, "bki"},
                                                                               {DeleteTower, "bn"},
                                                                               {SetCardInventory, "c|cccc"},
                                                                               {SetGoal, "ii"},
                                                                               {OverridePostgameUI, "ib"}};
    return forms.contains(type) ? forms.at(type) : "";
}

/// Returns false for actions that exist only as names, because nothing in the game reports them.
bool CanHappen(MenuTutorialStep action) {
    using enum MenuTutorialStep;
    constexpr MenuTutorialStep never[] = {TicketEarned,
                                          DraftMessage1,
                                          DraftMessage2,
                                          DraftTutorialEnd,
                                          UnlockReady,
                                          StartUpgradeSection,
                                          StartQuestSection,
                                          StartChestSection,
                                          StartBattleSection,
                                          SpecificPlayerEarned,
                                          None,
                                          CoopChestOpened};
    // A number outside the enum has no name, so it is refused here along with the listed actions.
    return !engine::NameOf(action).empty() && std::ranges::count(never, action) == 0;
}

// Collects the steps to which a failed condition can lead. A condition's own fail step takes
// precedence over that of the step: with a conditionFailStep of 4 and two conditions whose own
// values are 0 and 7, the result is 4 and 7.
std::vector<int> FailStepsOf(const TutorialDB::TutorialStep& step) {
    std::vector<int> steps;
    for (const auto& each : step.triggerConditions)
        steps.push_back(each.specificFailStep > 0 ? each.specificFailStep : step.conditionFailStep);
    // A 0 means that no fail step is set, so it is no target.
    std::erase(steps, 0);
    return steps;
}

} // namespace

// The lessons come first and may already lead to some of these dialogs. The set of visited assets
// keeps those from being audited again, which would report each of their tags as a duplicate.
void ScriptAudit::AuditShipped(const std::vector<std::string>& lessons) {
    for (const std::string& name : lessons) AuditAsset<TutorialDB>(name);
    for (const char* name : {DialogDB::mainTutorial, DialogDB::coopTutorial, DialogDB::testTutorial})
        AuditAsset<DialogDB>(name);
}

template <class Script> void ScriptAudit::AuditAsset(const std::string& name) {
    // The name is entered before anything is loaded, so a missing or broken script is also
    // reported just once, however many lessons refer to it.
    if (!assets.insert(name).second) return;
    const auto json = AssetManager::LoadTutorialTextAsset(name);
    if (!check.That(json.has_value(), "there is no script {}", name)) return;
    // An exception from one script becomes a message with its name, so the remaining scripts still
    // get their turn.
    try {
        Audit(Script::Read(name, *json));
    } catch (const std::exception& failure) {
        check.That(false, "{}: {}", name, failure.what());
    }
}

// ---------------------------------------------------------------- lessons

void ScriptAudit::Audit(const TutorialDB& lesson) {
    check.That(!lesson.TutorialID.empty(), "{} has no id", lesson.name);
    // Checks each step by itself first; the fail steps need a look at the whole lesson, because a
    // loop can run through several steps.
    for (int index = 0; index < lesson.StepCount(); ++index) AuditStep(lesson, index);
    AuditFailSteps(lesson);
}

// A step needs known kinds with fitting parameters, an action that can end it and, if the lesson
// can stop in front of it, a timing that starts it again.
void ScriptAudit::AuditStep(const TutorialDB& lesson, int index) {
    const TutorialDB::TutorialStep& step = lesson.tutorialSteps[index];
    const std::string place = fmt::format("{}, step {}", lesson.name, index);
    // Works for all three enums, as the type of `kind` picks the matching FormOf. An unknown
    // number has no form to compare with, so its parameters are left alone after the report.
    const auto audit = [&](auto kind, const ScriptParams& params, const std::string& tag) {
        if (check.That(!engine::NameOf(kind).empty(), "{}: unknown number {}", place, static_cast<int>(kind)))
            AuditParams(fmt::format("{}, {}", place, engine::NameOf(kind)), FormOf(kind), params, tag);
    };
    for (const auto& each : step.triggerTimings) audit(each.timing, each.timingParams, {});
    for (const auto& each : step.triggerConditions) audit(each.condition, each.conditionParams, {});
    for (const auto& each : step.tutorialEvents) audit(each.eventType, each.eventParams, each.eventTag);

    // One usable action is enough: a step whose continueAction is never reported passes if its
    // cancelAction can happen.
    check.That(CanHappen(step.continueAction) || CanHappen(step.cancelAction), "{}: no action can end it", place);
    // The lesson can stop in front of three sorts of steps: the initial one, a checkpoint and the
    // one after the end of a section. If step 4 ends a section, step 5 needs a timing. The test
    // for index > 0 must come first, since step 0 has no predecessor.
    const bool isEntrance = index == lesson.initialElement || step.TutorialCheckpoint ||
                            (index > 0 && lesson.tutorialSteps[index - 1].EndTutorialSection);
    check.That(!isEntrance || !step.triggerTimings.empty(), "{}: the lesson stops here, and no timing continues it",
               place);
}

// Searches from every step along the fail steps and reports the step if the search comes back to
// it. With 2 leading to 5 and 5 to 2, both are reported; a step 7 that only leads into this loop
// is not, because nothing returns to 7.
void ScriptAudit::AuditFailSteps(const TutorialDB& lesson) {
    for (int first = 0; first < lesson.StepCount(); ++first) {
        // The first step isn't entered at the start, so finding it here later proves that a path
        // leads back to it.
        std::set<int> reached;
        for (std::vector<int> open{first}; !open.empty();) {
            const int from = open.back();
            open.pop_back();
            // Targets below 1, targets past the last step and a step that names itself are not
            // followed. The range test also protects the access to tutorialSteps in the next
            // round. As insert accepts each step once, the search ends even inside a loop.
            for (const int to : FailStepsOf(lesson.tutorialSteps[from]))
                if (to > 0 && to != from && to < lesson.StepCount() && reached.insert(to).second) open.push_back(to);
        }
        check.That(!reached.contains(first), "{}, step {}: its fail steps form a loop", lesson.name, first);
    }
}

// ---------------------------------------------------------------- dialogs

void ScriptAudit::Audit(const DialogDB& dialog) {
    check.That(!dialog.DialogID.empty(), "{} has no id", dialog.name);
    for (int index = 0; index < std::ssize(dialog.characterDialog); ++index) {
        const DialogDB::CharacterDialog& line = dialog.characterDialog[index];
        const std::string place = fmt::format("{}, line {}", dialog.name, index);
        const bool isSilent = line.character == Characters::Blank;
        // The text in the script would serve as a fallback, but a spoken line must have its entry
        // in the texts all the same. A silent line shows nothing, so it needs none.
        if (!isSilent) AuditTag(dialog.TagOf(index));
        // Without a speaker, there is nothing to tap.
        check.That(!isSilent || line.continueAction != DialogDB::ContinueAction::Tap || line.fallbackTime > 0,
                   "{}: no action can end it", place);
        // Silent lines are included, because their events run like those of any other line.
        for (const DialogDB::TutorialEvent& event : line.tutorialEvents) {
            const std::string_view name = engine::NameOf(event.eventType);
            if (check.That(!name.empty(), "{}: unknown number {}", place, static_cast<int>(event.eventType)))
                AuditParams(fmt::format("{}, {}", place, name), FormOf(event.eventType), event.eventParams);
        }
    }
}

// ---------------------------------------------------------------- parameters

void ScriptAudit::AuditTag(const std::string& tag) {
    // Both checks are made for each tag, so a tag that is missing and used twice gives two
    // messages.
    check.That(LocalizationManager::HasText(tag, XMLDatabase::Tutorial), "the text {} is missing", tag);
    check.That(tags.insert(tag).second, "two texts have the tag {}", tag);
}

// Splits the form into a minimum number of parameters and one letter for each, then checks the
// given ones. Optional parameters can be left out only from the end, because letters are matched
// by index.
void ScriptAudit::AuditParams(const std::string& place, std::string_view form, const ScriptParams& params,
                              const std::string& tag) {
    std::string kinds(form);
    // The position of the bar is the number of required parameters. Without a bar, find returns a
    // huge value and the size takes its place, so all are required. For "i|ff" the least is 1 and
    // the letters become "iff", which allows 1 to 3; "cii" allows only 3.
    const std::size_t least = std::min(kinds.find('|'), kinds.size());
    std::erase(kinds, '|');
    // Returning here also keeps the loop below from reading past the last letter when there are
    // too many parameters.
    if (!check.That(least <= params.size() && params.size() <= kinds.size(), "{}: takes {} to {} parameters", place,
                    least, kinds.size()))
        return;
    for (std::size_t i = 0; i < params.size(); ++i) {
        // The try is inside the loop so that a bad parameter doesn't hide the ones after it.
        try {
            // The tag of a text is the event's tag plus the index of the parameter, counted over
            // all parameters and not just the texts: in "fftt", the texts have the indexes 2 and
            // 3. Moving a parameter therefore changes the tags. An empty text needs no translation
            // and passes.
            if (kinds[i] == 't' && !params[i].empty()) AuditTag(tag + std::to_string(i));
            else AuditParam(kinds[i], params, i);
        } catch (const std::exception& failure) {
            check.That(false, "{}, \"{}\": {}", place, params[i], failure.what());
        }
    }
}

/// Throws an exception that says what is wrong with the parameter.
void ScriptAudit::AuditParam(char kind, const ScriptParams& params, std::size_t index) {
    // Applies one rule to a single number or to each number of a list, depending on whether the
    // letter is a capital. The first number that breaks the rule throws, so a list gives at most
    // one message. A list without numbers passes.
    const auto requireEach = [&](auto holds, const char* otherwise) {
        const bool isList = std::isupper(kind) != 0;
        if (!std::ranges::all_of(isList ? params.Ints(index) : std::vector{params.Int(index)}, holds))
            throw std::invalid_argument(otherwise);
    };
    // The lower case lets "c" and "C" share a branch; requireEach still sees the original letter
    // and so knows which of them is a list.
    switch (std::tolower(kind)) {
    // Any number will do, so only the conversion itself can fail, and the empty message is never
    // thrown.
    case 'i': return requireEach([](int) { return true; }, "");
    case 'c':
        // A negative id is allowed and must be tested first, so that the inventory is asked only
        // about ids from 0 up.
        return requireEach([](int id) { return id < 0 || Inventory::Instance()->GetPlayerInfoStatic(id); },
                           "no such card");
    // Only the upper end is checked, because a node below 0 is a permitted value: -1 and 14 pass,
    // 15 doesn't.
    case 'n': return requireEach([](int node) { return node < nodesOfBoard; }, "no such node");
    // Unlike cards and nodes, a deck slot can't be negative.
    case 'k': return requireEach([](int slot) { return slot >= 0 && slot < MatchSide::deckSize; }, "no such deck slot");
    // Audits the dialog as a script of its own, so its mistakes are reported under its name and
    // not under that of the lesson's step.
    case 'd': return AuditAsset<DialogDB>(params[index]);
    // Loads the recording only to see whether that works, and drops the result. The metadata is
    // the next parameter, which the forms with "r" guarantee to exist.
    case 'r': LoadScriptedRecording(params[index], params.Text(index + 1)); break;
    // From here on, the converted values are dropped as well: what counts is whether the
    // conversion throws.
    case 'f': params.Float(index); break;
    case 'b': params.Bool(index); break;
    case 'm': params.Name<MatchType>(index); break;
    case 'a': params.Name<TutorialDB::TutorialAssetTiming>(index); break;
    case 'v': params.Name<TutorialDB::VariableType>(index); break;
    case 'q': params.Name<QuestCategory>(index); break;
    case 'y': params.Name<QuestType>(index); break;
    // Free text and empty texts for the player end up here, and nothing about them can be wrong.
    default: break;
    }
}
