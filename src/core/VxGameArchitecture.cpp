#include "core/VxGameArchitecture.h"

#include "core/WNetTool.h"

void VxGameArchitecture::init() { RegisterUtility(new WNetTool); }

IArchitecture* AbstractVxController::GetArchitecture() { return VxGameArchitecture::MakeSureArchitecture(); }

IArchitecture* IData::GetArchitecture() { return VxGameArchitecture::MakeSureArchitecture(); }
