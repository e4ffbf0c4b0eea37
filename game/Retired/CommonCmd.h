// Old message ids, which nothing uses any more: the current ones are in Network/PacketCmd.h. The header of
// the old frames did not say whether a message was a request or a reply, so a reply has an id of its own:
// that of its request plus 1000.
#pragma once

namespace retired {

enum class CommonCmd {
    NET_TYPE_LOGIN = 100,
    NET_TYPE_GETGENER,
    NET_TYPE_EQUIP,
    NET_TYPE_BATTLE,
    NET_TYPE_MATRIX,
    NET_TYPE_BAG,
    NET_TYPE_SHOP,

    // The reply to each of these two requests has the next id, not one that is 1000 higher.
    C_GS_ADDEPUIPTEN = 300,
    GS_C_ADDEPUIPTEN_RETURN,
    C_GS_ADDITEMTEN,
    GS_C_ADDITEMTEN_RETURN,

    C_GS_GETSRVLIST = 1003,
    C_GS_LOGIN,
    C_GS_LOGOUT,
    C_GS_JOINMS = 1007,
    MSG_CLIENT_2_GS_END = 1999,
    GS_C_GETSRVLIST_RETURN = 2003,
    GS_C_LOGIN_RETURN,
    GS_C_LOGOUT_RETURN,
    GS_C_JOINMS_RETURN = 2007,

    MSG_MS_2_GS_END = 3999,
    MSG_GS_2_MS_BEGIN = 4000,
    MSG_GS_2_MS_END = 4999,

    MSG_CLIENT_2_MS_BEGIN = 5000,
    C_MS_HEART,
    C_MS_LOGIN,
    C_MS_USEITEM_BOX = 5501,
    MSG_CLIENT_2_MS_END = 5999,
    MSG_MS_2_CLIENT_BEGIN = 6000,
    MS_C_HEART_RETURN,
    MS_C_LOGIN_RETURN,
    MS_C_USEITEM_BOX_RETURN = 6501,
    MSG_MS_2_CLIENT_END = 6999,
};

} // namespace retired
