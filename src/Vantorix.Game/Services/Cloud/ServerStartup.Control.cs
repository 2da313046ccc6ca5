namespace Vantorix.Game;

public partial class GAMESTATE
{
    /// <summary>What the operator has switched off for everybody.</summary>
    public static ControlFirebaseDatabase Control = new();

    /// <summary>What he sells himself, in place of what would run by itself.</summary>
    public static OperatorOffers OperatorOffers = new();

    /// <summary>His pages that show how something is done.</summary>
    public static GuidePages Guides = [];
}

public sealed partial class ServerStartup
{
    internal void GetControl()
    {
        ServerLink.ReadUntilTold(Doors.Settings + "Control", this, static answer =>
        {
            if (Parse<ControlFirebaseDatabase>(answer) is { } control)
                HandleControl(control);
        });
        ServerLink.ReadUntilTold(Doors.Settings + "Offers", this, static answer => GAMESTATE.OperatorOffers = Parse<OperatorOffers>(answer) ?? new());
        ServerLink.ReadUntilTold(Doors.Settings + "Guides", this, static answer => GAMESTATE.Guides = Parse<GuidePages>(answer) ?? []);
    }

    /// <summary>A feature with a switch asks for it itself, or takes it here. Some the server keeps to alone.</summary>
    internal static void HandleControl(ControlFirebaseDatabase control)
    {
        GAMESTATE.Control = control;
        GAMESTATE.isClan = control.isClan != 0;
        GAMESTATE.isBossWorld = control.isBossMode != 0;
        if (control.isMessage != 0)
            GameRequests.mGetMessage.Request();
        ShowAtHome();
    }
}
