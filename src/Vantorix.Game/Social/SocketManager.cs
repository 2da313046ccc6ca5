namespace Vantorix.Game;

/// <summary>An invitation to a match: key, name and avatar of who sends it.</summary>
public sealed record InvitePvPRes(string oK, string oN, int oA);

/// <summary>A private message.</summary>
public sealed record ChatReceipt(string fK, string fN, int fA, string t);

/// <summary>A friend came or went.</summary>
public sealed record UserStatus(string k, string n, int a, bool ol);

[Unbuilt("the social server: nobody calls")]
public partial class SocketManager : TSingleton<SocketManager>
{
    public readonly Signal<InvitePvPRes> eventInvitePvP = new();
    public readonly Signal<ChatReceipt> eventMessNoti = new();
    public readonly Signal<UserStatus> eventStatusNoti = new();

    /// <summary>Notices shown since the player last looked at one.</summary>
    public int turnIgnoreNoti;

    /// <summary>A match can begin now.</summary>
    public bool isCanPlay;

    public void AcceptPvPReq(string oID) { }
}

[Unbuilt("private chat")]
public partial class PopupChatSocket : Component
{
    public static bool isShowed => false;

    public static void Show(string targetID) { }
}

[Unbuilt("inviting friends")]
public partial class InviteFriends : Component
{
    public static void Show(bool isClan, Action? actionClose) => actionClose?.Invoke();
}

/// <summary>Who is online, as the social server last told.</summary>
public static partial class DataStorage
{
    public static readonly List<string> listUserOnline = [];
}
