#pragma once

#include "engine/assets/Assets.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/ObjectMaker.h"
#include "engine/scene/Scene.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace TDCore {

/// Where the templates of units, shots and traps wait. Nothing in it is ever active.
engine::Scene& TemplateScene();

/// The records of one file below "DB/": read when first asked for, never changed. What a match changes is a copy.
/// A derived class names the file and its list:
///
///     class Effect_DB : public Database<Effect_DB, Effect> {
///         static constexpr const char *path = "DB/EffectDB", *list = "effectList";
///     };
template <class Self, class Record> class Database {
    static constexpr bool isTemplate = std::is_base_of_v<engine::Component, Record>;

public:
    /// Templates belong to their scene; records are shared with whoever uses them.
    using Item = std::conditional_t<isTemplate, const Record*, std::shared_ptr<const Record>>;

    static const std::vector<Item>& GetList() { return Content().items; }

    /// None outside the list.
    static Item GetItem(int index) {
        const auto& items = GetList();
        return index >= 0 && index < std::ssize(items) ? items[index] : nullptr;
    }
    /// -1 when there is none of that id; the first when there are several.
    static int GetPrefabIndex(int prefabID) {
        const auto& indices = Content().indexOfId;
        const auto found = indices.find(prefabID);
        return found != indices.end() ? found->second : -1;
    }
    static Item GetPrefab(int prefabID) { return GetItem(GetPrefabIndex(prefabID)); }
    /// For records that rules or other records name.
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

    /// Takes the records of the database's older file in place of its own, once.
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

/// A layout's object among the battle's templates, to which a record adds the rest.
engine::SceneObject* CopyOfLayout(const std::string& layout);

/// A template that looks as its layout says and does what the record says.
template <class T> T* MakeTemplateOf(engine::Fields& f, const std::string& layout) {
    engine::SceneObject* object = CopyOfLayout(layout);
    T* component = object->GetComponent<T>();
    if (component == nullptr) throw std::runtime_error(layout + " has no " + engine::TypeName(typeid(T)));
    component->Describe(f);
    return component;
}

/// Adds the component that a record describes, such as {"behaviour": "ChainDamage", "chainCount": 3}: its class stands
/// under one key, its fields beside it. None, with a warning, when there is no such class.
engine::Component* AttachDescribed(engine::SceneObject& object, engine::Fields& f, const char* classKey);
/// The same for each record of a list.
void AttachAllDescribed(engine::SceneObject& object, engine::Fields& f, const char* list, const char* classKey);

} // namespace TDCore
