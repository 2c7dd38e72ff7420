#include "model/History.h"

History* history = new History;
