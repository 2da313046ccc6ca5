namespace Vantorix.Protocol;

/// <summary>
/// Switches by which the server's operator turns features off for everybody: 0 is off. Features that he does not list
/// are on.
/// </summary>
public sealed class ControlFirebaseDatabase
{
    [Switch]
    public int isEvent = 1;

    [Switch]
    public int isMessage = 1;

    [Switch]
    public int isGiveForAllUser = 1;

    [Switch]
    public int isBestSale = 1;

    [Switch]
    public int isLiveOps = 1;

    [Switch]
    public int isGiveByCheck = 1;

    [Switch]
    public int isBossMode = 1;

    [Switch]
    public int isClan = 1;

    [Switch]
    public int isPvp = 1;

    [Switch]
    public int isChat = 1;

    [Switch]
    public int isTypedChat = 1;

    [Switch]
    public int isMail = 1;

    /// <summary>
    /// Returns the features that are closed for everybody, as the flags that also close them for a single player.
    /// </summary>
    public BFlag Closed() =>
        Of(isClan, BFlag.clan)
        | Of(isPvp, BFlag.pvp)
        | Of(isChat, BFlag.chat | BFlag.typedChat)
        | Of(isTypedChat, BFlag.typedChat)
        | Of(isMail, BFlag.mail);

    static BFlag Of(int isOn, BFlag closed) => isOn == 0 ? closed : BFlag.none;
}
