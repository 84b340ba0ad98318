#include "protocol/login.pb.h"
#include "protocol/Protocol.h"
