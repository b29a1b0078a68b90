#pragma once
#include "Common/Analytics/ABTests/ABTestData.h"

// A/B tests that give a group of players other catalogues. Their data are addresses; see scenes/catalogue-tests.

class LevelsCollectionTest : public ABTestData<std::string>  // of the list of levels
{};
class ItemsDataCollectionTest : public ABTestData<std::string>  // of the rules of the pieces
{};
class ItemsCollectionTest : public ABTestData<std::string>  // of a folder with other looks for some pieces
{};
