// The reader functions for zip archives: unzOpen, unzGetGlobalInfo, unzGoToNextFile, unzReadCurrentFile and
// so on. Entry names come raw: whoever unpacks refuses ".." and absolute names.
#pragma once

#include <unzip.h>
