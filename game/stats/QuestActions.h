#pragma once

#include "engine/core/Event.h"
#include "game/stats/QuestType.h"

#include <bitset>
#include <string>
#include <variant>

/// Something that the player did, as the quests count it.
struct QuestAction {
    enum class Form {
        Plain,     ///< Adds to quests that don't ask for a particular subject.
        Specific,  ///< Adds to quests that ask for this subject.
        Exclusive, ///< Adds to quests that haven't counted this subject yet.
        Threshold, ///< Counts only if this one action reaches the quest's target.
        Milestone  ///< Reports a total, such as the player's trophies.
    };
    QuestType type;
    Form form;
    int value;
    std::variant<int, std::string> subject;
};

/// Passes the player's actions to the quests. Most features call `GameStatTracker` or `MergeGameStatTracker` instead.
class QuestActions {
public:
    inline static engine::Event<const QuestAction&> onDone;
    /// The types that the player's quests ask for. Others are dropped here.
    inline static std::bitset<128> wanted; // enough, since enumerations can't have more names
    static bool IsWanted(QuestType type) { return wanted[static_cast<std::size_t>(type)]; }

    static void Plain(QuestType type, int value = 1) { Tell({type, QuestAction::Form::Plain, value}); }
    static void Specific(QuestType type, std::variant<int, std::string> subject, int value = 1) {
        Tell({type, QuestAction::Form::Specific, value, std::move(subject)});
    }
    static void Exclusive(QuestType type, std::variant<int, std::string> subject) {
        Tell({type, QuestAction::Form::Exclusive, 1, std::move(subject)});
    }
    static void Threshold(QuestType type, int value) { Tell({type, QuestAction::Form::Threshold, value}); }
    static void Milestone(QuestType type, int value) { Tell({type, QuestAction::Form::Milestone, value}); }

    // Raised at the end of a match. Progress that had to be made within one match, or without a loss, is then reset.
    inline static engine::Event<> onMatchOver, onMatchLost;
    /// Raised when actions of the match have been reported.
    inline static engine::Event<> onMatchCounted;

private:
    static void Tell(const QuestAction& action) {
        if (IsWanted(action.type)) onDone(action);
    }
};
