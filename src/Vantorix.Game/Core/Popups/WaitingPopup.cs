namespace Vantorix.Game;

/// <summary>
/// Covers the screen while the game waits for a server. The player cannot close it; the caller ends the waiting with
/// what follows, or with an error message.
/// </summary>
public class WaitingPopup : SingletonPopup<WaitingPopup>
{
    /// <summary>
    /// False if a battle has begun and closed all popups before the server answered. <c>Instance</c> then creates a new
    /// popup only to end the waiting.
    /// </summary>
    bool wasShown;

    public void Show()
    {
        wasShown = true;
        ShowOnTop();
        OpenScreens.IsWaitingForServer = true;
    }

    /// <summary>Ends the waiting.</summary>
    /// <param name="next">Opens what follows, if anything does.</param>
    public void Finish(Action? next = null)
    {
        OpenScreens.IsWaitingForServer = false;
        CloseAndContinue(next);
    }

    /// <summary>Ends the waiting with an error message. Keys are ignored until it appears.</summary>
    public void FinishWithError(string error) =>
        CloseAndContinue(() =>
        {
            OpenScreens.IsWaitingForServer = false;
            ConfirmPopup.Instance.Show(error);
        });

    void CloseAndContinue(Action? next)
    {
        if (wasShown)
            HideAndContinue(next);
        else
            // Drop the result of the request, because it must not cover the battle.
            GameObject.DestroyNow();
    }

    /// <summary>Does nothing during the waiting, so that the back key cannot end it.</summary>
    public override void Hide()
    {
        if (!OpenScreens.IsWaitingForServer)
            base.Hide();
    }

    protected override void OnDestroy()
    {
        OpenScreens.IsWaitingForServer = false;
        base.OnDestroy();
    }
}
