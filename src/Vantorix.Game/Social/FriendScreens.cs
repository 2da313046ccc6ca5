namespace Vantorix.Game;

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
