/*
 * Holds a story with its period, its scene and its lines, and translates between the enums and the
 * words that the database uses for them. Creating a story by its two ids goes through
 * selectValues, which fills the story's fields and appends one StorySerifModel per row.
 * getStoriesFor returns stories filled in this way for one scene. The setters change the model in
 * memory and write nothing back.
 */
#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Vector.h"

#include <string>

namespace Quorvane {
class SQLiteManager;
}

// A short scene of spoken lines, shown in a battle or at home.
class StoryModel : public Quorvane::ModelBase {
public:
    enum class Scene { Battle, Home };
    enum class Type { Once, Everyday };

    // A line: who says it, in which window, and what is heard and seen with it.
    class StorySerifModel : public Quorvane::ModelBase {
    public:
        static StorySerifModel* create();

        int getCharacterId() const { return characterId; }  // 0: nobody is seen
        void setCharacterId(int id) { characterId = id; }
        const std::string& getCharacterName() const { return characterName; }
        void setCharacterName(const std::string& text) { characterName = text; }
        const std::string& getFrame() const { return frame; }
        void setFrame(const std::string& text) { frame = text; }
        const std::string& getEmotion() const { return emotion; }
        void setEmotion(const std::string& text) { emotion = text; }
        const std::string& getOptionalImageFileName() const { return image; }
        void setOptionalImageFileName(const std::string& name) { image = name; }
        const std::string& getBgm() const { return bgm; }
        void setBgm(const std::string& name) { bgm = name; }
        float getVolume() const { return volume; }
        void setVolume(float factor) { volume = factor; }
        const std::string& getSerif() const { return serif; }
        void setSerif(const std::string& text) { serif = text; }
        const std::string& getSE() const { return se; }
        void setSE(const std::string& name) { se = name; }

    private:
        int characterId = 0;
        std::string characterName, frame, emotion, image, bgm;
        // The query also puts in 1 when the database has no volume for a line.
        float volume = 1;
        std::string serif, se;
    };

    static StoryModel* create();
    // Without such a story in the current language it has no lines.
    static StoryModel* create(int groupId, int storyId);
    // True when at least one line was found; otherwise the fields keep what they had. Lines are
    // added behind those already there, so call it on a new model.
    bool selectValues(Quorvane::SQLiteManager* db, int groupId, int storyId);
    static engine::Vector<StoryModel*> getStoriesFor(Scene scene);  // those of today

    // An unknown word becomes Battle here, and Once in toType, so a misspelt entry raises no
    // error. A new scene needs a branch in both directions.
    static Scene toScene(const std::string& text) { return text == "home" ? Scene::Home : Scene::Battle; }
    static std::string fromScene(Scene scene) { return scene == Scene::Home ? "home" : "battle"; }
    static Type toType(const std::string& text) { return text == "everyday" ? Type::Everyday : Type::Once; }
    static std::string fromType(Type type) { return type == Type::Everyday ? "everyday" : "once"; }

    int getStoryGroupId() const { return groupId; }
    void setStoryGroupId(int id) { groupId = id; }
    int getStoryId() const { return storyId; }
    void setStoryId(int id) { storyId = id; }
    const std::string& getName() const { return name; }
    void setName(const std::string& text) { name = text; }
    Scene getScene() const { return scene; }
    void setScene(Scene value) { scene = value; }
    Type getType() const { return type; }
    void setType(Type value) { type = value; }
    const Quorvane::DateTime& getStart() const { return start; }
    void setStart(const Quorvane::DateTime& date) { start = date; }
    const Quorvane::DateTime& getEnd() const { return end; }
    void setEnd(const Quorvane::DateTime& date) { end = date; }
    // This is the list itself, not a copy: what the caller changes in it changes the story.
    engine::Vector<StorySerifModel*>& getStorySerifs() { return serifs; }

private:
    int groupId = 0, storyId = 0;
    std::string name;
    Scene scene = Scene::Battle;
    Type type = Type::Once;
    // The widest period, so a story built in memory has no limits until its dates are set.
    Quorvane::DateTime start = Quorvane::DateTime::min(), end = Quorvane::DateTime::max();
    // In the order in which they are spoken, by display_order.
    engine::Vector<StorySerifModel*> serifs;
};
