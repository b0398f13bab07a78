/*
 * Turns a table of ranks into the finer scale of divisions on which ratings are shown. Instance()
 * reads the table once, on first use, and reading it runs Describe(), which fills EloDivisions
 * from rankings. Code that changes rankings later has to call PopulateDivisions() again.
 */
#include "game/opponents/rating/EloRankings.h"

#include "engine/assets/Assets.h"
#include "engine/core/Json.h"

namespace DynamicDifficulty {

void EloRankings::Ranking::Describe(engine::Fields& f) {
    f("name", name)("eloMin", eloMin)("eloMax", eloMax)("divisions", divisions)("rankIcons", rankIcons);
}

void EloRankings::Describe(engine::Fields& f) {
    f("rankings", rankings);
    if (f.Reading()) PopulateDivisions();
}

EloRankings& EloRankings::Instance() {
    static EloRankings table = [] {
        if (const auto path = engine::Assets::FindResource("EloRankings"))
            return engine::FromJson<EloRankings>(engine::Assets::Read(*path));
        engine::Log::Warning("[EloRankings] Failed to load EloRankings from Resources - creating empty instance");
        return EloRankings();
    }();
    return table;
}

void EloRankings::PopulateDivisions() {
    EloDivisions.clear();
    for (const Ranking& rank : rankings) {
        std::string name = rank.name;
        for (char& letter : name) letter = static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
        for (int i = 0; i < rank.divisions; ++i) {
            // A rank from 3000 to 3400 with 4 divisions has a step of 100, so i = 1 gives division
            // II, from 3100 to 3200. With 0 divisions the loop doesn't run, so nothing is divided
            // by zero.
            const int step = (rank.eloMax - rank.eloMin) / rank.divisions, start = rank.eloMin + i * step;
            EloDivisions.push_back({name + " " + ToRomanNumeral(i + 1), i + 1,
                                    i < std::ssize(rank.rankIcons) ? rank.rankIcons[i] : engine::Picture(), start,
                                    start + step});
        }
    }
}

const char* EloRankings::ToRomanNumeral(int number) {
    static constexpr std::array numerals{"I", "II", "III", "IV", "V"};
    return number >= 1 && number <= std::ssize(numerals) ? numerals[number - 1] : "?";
}

} // namespace DynamicDifficulty
