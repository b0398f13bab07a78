#pragma once

/// Version 14.5 read numbers back wrongly where fractions are written with a comma. A player who looks as if he lost
/// progress by that is reported once, so that the support can make up for it.
class CultureBugApologyController {
public:
    static void Check();
    static bool IsLikelyVictim(char decimalSeparator);
};
