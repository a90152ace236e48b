#include "server/StandInServer.h"
