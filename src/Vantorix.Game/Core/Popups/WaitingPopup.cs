namespace Vantorix.Game;

/// <summary>
/// Covers the screen while the game waits for a server. The player cannot close it; the caller hides it with what
/// follows, or with an error message.
/// </summary>
public class WaitingPopup : SingletonPopup<WaitingPopup>
{
    bool wasShown;

    public void Show()
    {
        wasShown = true;
        ShowOnTop();
        OpenScreens.IsWaitingForServer = true;
    }

    /// <summary>Ends the waiting.</summary>
    /// <param name="next">Opens what follows, if anything does.</param>
    public new void Hide(Action? next)
    {
        OpenScreens.IsWaitingForServer = false;
        FinishWaiting(next);
    }

    /// <summary>Ends the waiting with an error message.</summary>
    public void Hide(string error) =>
        FinishWaiting(() =>
        {
            OpenScreens.IsWaitingForServer = false;
            ConfirmPopup.Instance.Show(error);
        });

    void FinishWaiting(Action? next)
    {
        if (wasShown)
            HideAndContinue(next);
        else
            // A match has begun meanwhile and closed all popups. The result of the request must not cover it.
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
