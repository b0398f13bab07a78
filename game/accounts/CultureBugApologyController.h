#pragma once

/// Version 14.5 read numbers incorrectly on devices whose decimal separator is a comma. Players who seem to have lost
/// progress this way are reported once, so that the support team can compensate them.
class CultureBugApologyController {
public:
    static void Check();
    static bool IsLikelyVictim(char decimalSeparator);
};
