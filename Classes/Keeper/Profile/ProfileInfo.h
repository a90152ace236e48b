/*
 * Keeps the server's answer whole and looks each figure up by its key when asked, while the
 * favourite's ids and the comment are copied out so that they can be changed. `readProfile` fills
 * both from one answer. After that the setters touch only the copies.
 */
#pragma once

#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Network/Fields.h"

#include <string>

// What a profile tells of a player: figures that the server counts, his favourite unit and his words.
class ProfileInfo {
public:
    int getBugmaxUnitsCount() const { return figures.number("bug_max_unit_count"); }
    int getCalalogUnitCount() const { return figures.number("unit_catalog_count"); }
    int getMaxDamage() const { return figures.number("max_damage"); }
    int getLoginCount() const { return figures.number("daily_login_count"); }
    int getFriendCount() const { return figures.number("friend_count"); }
    int getMaxFriendCount() const { return figures.number("max_friend_count"); }
    int getClearStoryCount() const { return figures.number("clear_story_count"); }
    int getAllStoryCount() const { return figures.number("all_story_count"); }

    // The unit itself is the screen's, made from the ids.
    UnitModel* getFavoriteUnit() const { return favoriteUnit; }
    // Leaves the two ids alone, just as their setters and `readProfile` leave the unit alone, so
    // whoever changes one has to change the other.
    void setFavoriteUnit(UnitModel* unit) { favoriteUnit = unit; }
    int getFavoriteUnitID() const { return favoriteUnitId; }
    void setFavoriteUnitID(int id) { favoriteUnitId = id; }
    int getFavoriteSkinID() const { return favoriteSkinId; }
    void setFavoriteSkinID(int id) { favoriteSkinId = id; }
    const std::string& getComment() const { return comment; }
    void setComment(const std::string& text) { comment = text; }

protected:
    // Replaces the ids and the comment too, so a choice that hasn't been saved is lost.
    void readProfile(const Quorvane::Fields& answer) {
        figures = answer;
        favoriteUnitId = answer.number("favorite_character_id");
        favoriteSkinId = answer.number("favorite_character_skin_id");
        comment = answer.text("comment");
    }

private:
    Quorvane::Fields figures;
    engine::RefPtr<UnitModel> favoriteUnit;
    int favoriteUnitId = 0, favoriteSkinId = 0;
    std::string comment;
};
