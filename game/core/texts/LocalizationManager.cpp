/*
 * Picks the game's language, loads its texts and answers lookups by tag. The loaded state sits in
 * one `Texts` object, which is created through `Initialize` when it is first needed. `Initialize`
 * reads the settings, tries the preferred languages in turn until the texts of one load, and then
 * replaces the whole object; new bundles can make it run again. A later choice of language goes
 * through `SetLocalizedLanguage`, which refills the same object, stores the choice and raises the
 * event.
 */
#include "game/core/texts/LocalizationManager.h"

#include "engine/assets/Assets.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/platform/Prefs.h"
#include "engine/text/Font.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/bundles/BundleLoader.h"
#include "game/core/bundles/ContentBundle.h"
#include "game/core/texts/HindiCorrector.h"
#include "game/core/texts/TextTable.h"
#include "services/device/Device.h"

#include <algorithm>
#include <memory>
#include <ranges>

engine::Event<const LocalizedLanguage&> LocalizationManager::OnLanguageChangedEvent;

namespace {

/// The content of "LocalizationSettings.json".
struct Settings {
    std::vector<LocalizedLanguage> localizedLanguages;
    std::string defaultLanguage = "EN";
    bool localizeToSystemDetectedLanguage = true;
    bool useLocalization = true; ///< If false, the game is only in English.
    /// Whether the texts are reloaded when new bundles have been loaded. Only the built-in settings decide this, not
    /// the published ones.
    bool useAssetBundles = true;

    void Describe(engine::Fields& f) {
        f("localizedLanguages", localizedLanguages)("defaultLanguage", defaultLanguage)(
            "localizeToSystemDetectedLanguage", localizeToSystemDetectedLanguage);
        f("useLocalization", useLocalization)("useAssetBundles", useAssetBundles);
    }
};

// A language counts only if its general texts exist. With `useLocalization` off, English passes
// even if its record is disabled.
std::vector<LocalizedLanguage> UsableLanguages(const Settings& settings) {
    std::vector<LocalizedLanguage> usable;
    for (const LocalizedLanguage& language : settings.localizedLanguages) {
        const bool isWanted = settings.useLocalization ? language.isLanguageEnabled : language.languageCode == "EN";
        if (isWanted && TextFiles::Exists(XMLDatabase::General, language.languageCode)) usable.push_back(language);
    }
    return usable;
}

const LocalizedLanguage* FindByCode(const std::vector<LocalizedLanguage>& languages, const std::string& code) {
    const auto found = std::ranges::find(languages, code, &LocalizedLanguage::languageCode);
    return found == languages.end() ? nullptr : &*found;
}

Settings ReadOwnSettings() {
    return engine::FromJson<Settings>(engine::Assets::Read("bundles/localization/LocalizationSettings.json"));
}

/// Returns the published settings, or the built-in ones if the published ones are missing, broken or list no language
/// that has texts.
Settings ReadLocalizationSettings() {
    try {
        if (const auto text = AssetManager::LoadLocalizationSettings()) {
            auto published = engine::FromJson<Settings>(*text);
            // Thrown inside the `try`, so that an unusable list is handled like a broken file.
            if (UsableLanguages(published).empty()) throw std::runtime_error("They list no language that has texts.");
            return published;
        }
    } catch (const std::exception& error) {
        engine::Log::Warning("[Localization] Keeping the settings that the game came with. {}", error.what());
    }
    // Errors in the built-in settings are not caught here, as there is nothing left to fall back
    // on.
    return ReadOwnSettings();
}

std::string BundleOfLanguage(const LocalizedLanguage& language) {
    return StripBundleSuffix(language.assetBundleName) + std::string(bundleSuffixOnDemand);
}

/// Returns the font in the language's loaded bundle if there is one, or else the one in the language's record.
std::string FontOfLanguage(const LocalizedLanguage& language) {
    const auto bundle =
        language.assetBundleName.empty() ? nullptr : AssetManager::GetAssetBundle(BundleOfLanguage(language));
    if (!bundle || !bundle->Has(language.fontAssetName)) return language.fontAsset;
    return "Bundles/" + bundle->Name() + "/" + bundle->FileName(language.fontAssetName);
}

struct Texts {
    std::vector<LocalizedLanguage> languages;
    LocalizedLanguage current;
    TextTables tables;

    // The texts that were last requested in another language.
    TextTable foreign;
    std::string foreignLanguage;
    XMLDatabase foreignDatabase = XMLDatabase::General;

    // The result points into `tables`, so don't keep it beyond the next `Use` or `Initialize`.
    const std::string* Find(const std::string& tag, XMLDatabase database) const {
        const TextTable& table = tables.at(static_cast<std::size_t>(database));
        const auto found = table.find(tag);
        return found == table.end() ? nullptr : &found->second;
    }

    /// Reads all databases before it replaces any, so that a broken file never leaves two languages mixed.
    void Use(const LocalizedLanguage& language) {
        TextTables read;
        for (int database = 0; database < databaseCount; ++database)
            read[database] = TextFiles::Read(static_cast<XMLDatabase>(database), language.languageCode);
        if (!language.glyphTable.empty()) {
            const HindiCorrector corrector(engine::Assets::Read(language.glyphTable));
            for (TextTable& table : read)
                for (auto& [tag, text] : table) text = corrector.Correct(std::move(text));
        }
        tables = std::move(read);
        current = language;
        // Changes just the copy. The record in `languages` keeps its own font, which
        // `FontOfLanguage` falls back on when the language is used again without its bundle.
        current.fontAsset = FontOfLanguage(language);
        engine::Font::SetLanguage(language.fontLanguage);
    }

    const LocalizedLanguage* FindLanguage(const std::string& code) const { return FindByCode(languages, code); }
};

std::unique_ptr<Texts> shared;

// Loads the texts on first use. References into the result end when `Initialize` runs again.
Texts& Shared() {
    if (!shared) LocalizationManager::Initialize();
    return *shared;
}

std::string Missing(const std::string& tag) {
    engine::Log::Warning("[Localization] Cannot get text from tag: {}.", tag);
    return {};
}

/// Returns the languages to try: the player's choice or the device's language, then the default, then all others.
std::vector<std::string> Preferences(const Settings& settings, const std::vector<LocalizedLanguage>& languages) {
    std::vector<std::string> codes;
    if (engine::Prefs::Has(LocalizationManager::LANG_PREF_KEY)) {
        // A stored choice replaces the device's language, even if that has changed since.
        codes.push_back(engine::Prefs::GetText(LocalizationManager::LANG_PREF_KEY));
    } else if (settings.localizeToSystemDetectedLanguage) {
        const std::string device = services::Device::Language();
        // Later languages in the list take precedence.
        for (const LocalizedLanguage& language : languages | std::views::reverse)
            if (device.find(language.languageName) != std::string::npos) codes.push_back(language.languageCode);
    }
    codes.push_back(settings.defaultLanguage);
    for (const LocalizedLanguage& language : languages) codes.push_back(language.languageCode);
    return codes;
}

/// The font of the player's language may be in a bundle that was downloaded when they chose the language. Each start
/// has to load it again.
void LoadFontOfLanguage() {
    const LocalizedLanguage& language = shared->current;
    // There is nothing to do if the language has no bundle or its bundle is already loaded. If
    // bundles can't be loaded yet, the language keeps the font from its record, and a later
    // `Initialize` tries again.
    if (language.assetBundleName.empty() || AssetManager::GetAssetBundle(BundleOfLanguage(language)) ||
        !AssetManager::AssetBundlesReady() || !BundleLoader::Available())
        return;
    // A copy, because the reference dies if `Initialize` replaces `shared` while the bundle loads.
    const std::string code = language.languageCode;
    // Setting the same language again makes `Use` look for the font in the bundle that is now
    // loaded. The check of the code keeps a late bundle from undoing another choice made in the
    // meantime.
    BundleLoader::Instance()->TryLoadOnDemandBundle(language.assetBundleName, [code](bool isLoaded) {
        if (isLoaded && shared->current.languageCode == code) LocalizationManager::SetLocalizedLanguage(code);
    });
}

void TakeNewerTexts() {
    if (ReadOwnSettings().useAssetBundles) LocalizationManager::Initialize();
}

} // namespace

void LocalizationManager::Initialize() {
    // `shared` is null on the first run, so reloads don't subscribe again.
    if (!shared) AssetManager::onAssetBundlesLoaded.Subscribe(&TakeNewerTexts);
    const Settings settings = ReadLocalizationSettings();
    // Filled apart from `shared`, so that the old texts stay in place until the new object is
    // complete.
    auto fresh = std::make_unique<Texts>();
    fresh->languages = UsableLanguages(settings);
    // Players can keep a language that newer settings no longer offer.
    const auto own = settings.useLocalization ? UsableLanguages(ReadOwnSettings()) : std::vector<LocalizedLanguage>();

    for (const std::string& code : Preferences(settings, fresh->languages)) {
        const LocalizedLanguage* language = fresh->FindLanguage(code);
        // Just the stored code may use the built-in list; the other candidates must be in the
        // current settings.
        if (language == nullptr && code == engine::Prefs::GetText(LANG_PREF_KEY)) language = FindByCode(own, code);
        if (language == nullptr) continue;
        try {
            fresh->Use(*language);
            // The first start stores what it picked, so later starts don't depend on the device's
            // language.
            if (!engine::Prefs::Has(LANG_PREF_KEY)) engine::Prefs::SetText(LANG_PREF_KEY, code);
            break;
        } catch (...) {
            engine::Log::CurrentException("The texts of " + code);
        }
    }
    shared = std::move(fresh);
    // Needs the new `shared`, whose current language decides which bundle to load.
    LoadFontOfLanguage();
}

std::string LocalizationManager::GetTextWithTag(const std::string& tag, const Values& values, XMLDatabase database) {
    const std::string* text = Shared().Find(tag, database);
    return text != nullptr ? Format(*text, values) : Missing(tag);
}

std::string LocalizationManager::GetTextInLanguage(const std::string& tag, const std::string& languageCode,
                                                   XMLDatabase database) {
    Texts& texts = Shared();
    // One table is kept, so repeated lookups in the same language and database read it once.
    // Switching between two of them reads again each time.
    if (texts.foreignLanguage != languageCode || texts.foreignDatabase != database) {
        // Read before the key changes: if this throws, `foreign` still fits its old language and
        // database.
        texts.foreign = TextFiles::Read(database, languageCode);
        texts.foreignLanguage = languageCode;
        texts.foreignDatabase = database;
    }
    const auto found = texts.foreign.find(tag);
    return found == texts.foreign.end() ? std::string() : found->second;
}

bool LocalizationManager::HasText(const std::string& tag, XMLDatabase database) {
    return Shared().Find(tag, database) != nullptr;
}

std::string LocalizationManager::Format(const std::string& text, const Values& values) {
    if (values.empty()) return text;
    std::string result;
    // Places have one digit, {0} to {9}; "{10}" is copied as it is. Inserted values aren't scanned
    // again, so a value that contains "{1}" stays unchanged.
    for (std::size_t i = 0; i < text.size(); ++i) {
        const std::size_t end = text[i] == '{' ? text.find('}', i) : std::string::npos;
        const std::string_view number =
            end == std::string::npos ? "" : std::string_view(text).substr(i + 1, end - i - 1);
        const bool isPlace = number.size() == 1 && number[0] >= '0' && number[0] <= '9';
        if (isPlace && static_cast<std::size_t>(number[0] - '0') < values.size()) {
            result += values[number[0] - '0'];
            // Jumps to the closing brace, which `++i` then passes. In "Level {0}" with the value
            // "7", `i` goes from 6 to 8.
            i = end;
        } else {
            // Copies a single character, so a place right after a stray brace still counts: "{{0}"
            // with "7" gives "{7".
            result += text[i];
        }
    }
    return result;
}

const std::vector<LocalizedLanguage>& LocalizationManager::Languages() { return Shared().languages; }
const LocalizedLanguage& LocalizationManager::CurrentLanguage() { return Shared().current; }

void LocalizationManager::SetLocalizedLanguage(const std::string& languageCode) {
    const LocalizedLanguage* language = Shared().FindLanguage(languageCode);
    if (language == nullptr) throw std::invalid_argument("Unknown or disabled language: " + languageCode);
    // Comes before the other steps because it can throw: then the stored choice stays and the
    // event isn't raised.
    Shared().Use(*language);
    engine::Prefs::SetText(LANG_PREF_KEY, languageCode);
    // Raised last, so that subscribers already get the new texts.
    OnLanguageChangedEvent(CurrentLanguage());
}

void LocalizationManager::RequestLanguageBundle(const std::string& languageCode) {
    const LocalizedLanguage* language = Shared().FindLanguage(languageCode);
    // An unknown code goes on to `SetLocalizedLanguage`, which throws. `language` is null then and
    // must be tested first.
    if (language == nullptr || language->assetBundleName.empty()) return SetLocalizedLanguage(languageCode);
    // The code is captured by value and looked up again later, because a reload may have replaced
    // the list by then.
    BundleLoader::Instance()->TryLoadOnDemandBundle(language->assetBundleName, [languageCode](bool isLoaded) {
        if (isLoaded) SetLocalizedLanguage(languageCode);
    });
}
