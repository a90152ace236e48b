#pragma once

class ThumbnailSimple;
class TotalWarUnionUnitModel;

// The main unit, as who the union unit appears. Without one the picture is empty, and so is the place of one
// that the player has no more.
void showMainUnit(ThumbnailSimple* thumbnail, TotalWarUnionUnitModel* unionUnit);
