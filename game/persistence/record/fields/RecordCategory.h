#pragma once

/// The period that a statistic covers.
enum class RecordCategory { AllTime, ThisSeason, LastSeason };
