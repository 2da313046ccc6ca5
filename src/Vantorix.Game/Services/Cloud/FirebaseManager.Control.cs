namespace Vantorix.Game;

/// <summary>Features that the operator switches for everybody; 0 is off.</summary>
public sealed class ControlFirebaseDatabase
{
    public int isEvent, isListGive, isMessage, isGiveForAllUser, isGiveByCheck, isLiveOps, isBossMode, isBestSale, isUseDataDecode;

    /// <summary>The only one that is on when nothing is said.</summary>
    public int isClan = 1;
}

public sealed partial class FirebaseManager
{
    void GetControl() => ServerLink.Read(Doors.Settings + "Control", this, static answer =>
    {
        if (Parse<ControlFirebaseDatabase>(answer) is { } control)
            HandleControl(control);
    });

    /// <summary>A feature with a switch takes it here.</summary>
    internal static void HandleControl(ControlFirebaseDatabase control)
    {
        GAMESTATE.isClan = control.isClan != 0;
        GAMESTATE.isBossWorld = control.isBossMode != 0;
        if (control.isMessage != 0)
            QuesselRequestBehaviour.mGetMessage.Request();
        if (control.isListGive != 0)
            GAMESTATE.IsListGift = 1;
        if (control.isUseDataDecode != 0)
            GAMESTATE.isUseDataDecode = true;
    }
}
