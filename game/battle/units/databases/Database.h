#pragma once

#include "engine/assets/Assets.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/ObjectFactory.h"
#include "engine/scene/Scene.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace TDCore {

/// Returns the scene that holds templates, such as those of units, shots and traps. Nothing in it is ever active.
engine::Scene& TemplateScene();

/// The records of a file in "DB/". They are read on first use. A match only changes copies of them. A derived class
/// names the file and its list:
///
///     class Effect_DB : public Database<Effect_DB, Effect> {
///         static constexpr const char *path = "DB/EffectDB", *list = "effectList";
///     };
template <class Self, class Record> class Database {
    static constexpr bool isTemplate = std::is_base_of_v<engine::Component, Record>;

public:
    /// Templates belong to `TemplateScene`. Other records are reference-counted.
    using Item = std::conditional_t<isTemplate, const Record*, std::shared_ptr<const Record>>;

    static const std::vector<Item>& GetList() { return Content().items; }

    /// Returns nullptr for an index outside the list.
    static Item GetItem(int index) {
        const auto& items = GetList();
        return index >= 0 && index < std::ssize(items) ? items[index] : nullptr;
    }
    /// Returns the index of the first record with this id, or -1.
    static int GetPrefabIndex(int prefabID) {
        const auto& indices = Content().indexOfId;
        const auto found = indices.find(prefabID);
        return found != indices.end() ? found->second : -1;
    }
    static Item GetPrefab(int prefabID) { return GetItem(GetPrefabIndex(prefabID)); }
    /// Returns the first record with this name, or nullptr. Rules and other records refer to some records by name.
    static Item GetPrefab(std::string_view name) {
        for (const Item& item : GetList())
            if (item->name == name) return item;
        return nullptr;
    }

    static std::vector<int> GetPrefabIDList() {
        std::vector<int> ids;
        for (const Item& item : GetList()) ids.push_back(item->prefabID);
        return ids;
    }

    /// Replaces the records with those of the database's older file, once.
    static void CopyFromOldDB() {
        File& content = Content();
        if (content.copiedFromOldDB) return;
        content = Load(std::string(Self::path) + "_Obsolete");
        content.copiedFromOldDB = true;
    }

protected:
    struct File {
        std::vector<Item> items;
        std::unordered_map<int, int> indexOfId;
        bool copiedFromOldDB = false;

        void Describe(engine::Fields& f) {
            std::vector<Entry> entries;
            f(Self::list, entries)("copiedFromOldDB", copiedFromOldDB);
            for (Entry& entry : entries) {
                if constexpr (requires { entry.item->prefabID; })
                    indexOfId.emplace(entry.item->prefabID, static_cast<int>(items.size()));
                items.push_back(std::move(entry.item));
            }
        }
    };
    static File& Content() {
        static File file = Load(Self::path);
        return file;
    }

private:
    struct Entry {
        Item item{};
        void Describe(engine::Fields& f) {
            if constexpr (isTemplate) {
                item = Self::MakeTemplate(f);
            } else {
                auto made = std::make_shared<Record>();
                made->Describe(f);
                item = std::move(made);
            }
        }
    };

    static File Load(const std::string& path) {
        File file;
        const auto resource = engine::Assets::FindResource(path);
        if (!resource) {
            engine::Log::Error("The database {} is missing", path);
            return file;
        }
        try {
            engine::FromJson(engine::Assets::Read(*resource), file);
        } catch (const std::exception& error) {
            engine::Log::Error("The database {} can't be read: {}", path, error.what());
        }
        return file;
    }
};

/// Copies a layout's object into the scene of templates. The fields of a record are added afterwards.
engine::SceneObject* CopyOfLayout(const std::string& layout);

/// Creates a template whose looks come from the layout and whose fields come from the record.
template <class T> T* MakeTemplateOf(engine::Fields& f, const std::string& layout) {
    engine::SceneObject* object = CopyOfLayout(layout);
    T* component = object->GetComponent<T>();
    if (component == nullptr) throw std::runtime_error(layout + " has no " + engine::TypeName(typeid(T)));
    component->Describe(f);
    return component;
}

/// Adds the component that a record describes, such as {"behaviour": "ChainDamage", "chainCount": 3}. `classKey` is the
/// key with the class; the component's fields are next to it. Returns nullptr, with a warning, for an unknown class.
engine::Component* AttachDescribed(engine::SceneObject& object, engine::Fields& f, const char* classKey);
/// Adds a component for each record of a list.
void AttachAllDescribed(engine::SceneObject& object, engine::Fields& f, const char* list, const char* classKey);

} // namespace TDCore
