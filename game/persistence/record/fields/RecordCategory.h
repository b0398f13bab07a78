#pragma once

/// The period that a statistic is asked for.
enum class RecordCategory { AllTime, ThisSeason, LastSeason };
