namespace Vantorix.Game;

public partial class GAMESTATE
{
    /// <summary>Features that the operator has switched off for everybody.</summary>
    public static ControlFirebaseDatabase Control = new();

    /// <summary>Offers that the operator has scheduled. They replace the automatic ones.</summary>
    public static OperatorOffers OperatorOffers = new();

    /// <summary>Web pages on which the operator explains the game.</summary>
    public static GuidePages Guides = [];
}

public sealed partial class ServerStartup
{
    internal void GetControl()
    {
        ServerLink.ReadWithRetry(
            Doors.Settings + "Control",
            this,
            static answer =>
            {
                if (Parse<ControlFirebaseDatabase>(answer) is { } control)
                    HandleControl(control);
            }
        );
        ServerLink.ReadWithRetry(
            Doors.Settings + "Offers",
            this,
            static answer => GAMESTATE.OperatorOffers = Parse<OperatorOffers>(answer) ?? new()
        );
        ServerLink.ReadWithRetry(
            Doors.Settings + "Guides",
            this,
            static answer => GAMESTATE.Guides = Parse<GuidePages>(answer) ?? []
        );
    }

    /// <summary>
    /// Applies the switches. Some features read theirs from <see cref="GAMESTATE.Control"/>, and some are enforced by
    /// the server alone.
    /// </summary>
    internal static void HandleControl(ControlFirebaseDatabase control)
    {
        GAMESTATE.Control = control;
        GAMESTATE.isClan = control.isClan != 0;
        GAMESTATE.isBossWorld = control.isBossMode != 0;
        if (control.isMessage != 0)
            GameRequests.mGetMessage.Request();
        RefreshHome();
    }
}
