namespace Vantorix.Game;

/// <summary>What the server's operator has closed to this player, or to everybody. The server tells it with each ping, and holds to it in any case.</summary>
public static class Closed
{
    static BFlag now;

    static Closed() => World.OnReset(static () => now = BFlag.none);

    internal static void Take(BFlag told) => now = told;

    public static bool To(BFlag what) => (now & what) != 0;

    /// <summary>The same, and says it in words if so.</summary>
    public static bool Tell(BFlag what)
    {
        BFlag closed = now & (what.HasFlag(BFlag.typedChat) ? what | BFlag.chat : what);
        if (closed == 0)
            return false;
        ToastManager.instance.Show(Say("closed_" + (closed.HasFlag(BFlag.chat) ? BFlag.chat : closed)));
        return true;
    }
}
