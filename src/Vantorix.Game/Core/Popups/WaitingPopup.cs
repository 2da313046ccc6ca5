namespace Vantorix.Game;

/// <summary>Covers the screen while the game waits for a server. It stays until its caller hides it.</summary>
public class WaitingPopup : SingletonPopup<WaitingPopup>
{
    bool wasShown;

    public void Show()
    {
        wasShown = true;
        ShowOnTop();
        GameState.IsWaitingForServer = true;
    }

    public void Hide(Action? hideAction, string title = "")
    {
        GameState.IsWaitingForServer = false;
        FinishWaiting(hideAction);
    }

    void FinishWaiting(Action? next)
    {
        if (wasShown)
            HideAndContinue(next);
        else
            // A match has begun meanwhile and closed all popups. The result of the request must not cover it.
            GameObject.DestroyNow();
    }

    /// <summary>Closes with an error message, or with a question if <paramref name="yes"/> can try again.</summary>
    public void Hide(string error, Action? yes = null, string title = "") =>
        FinishWaiting(() =>
        {
            GameState.IsWaitingForServer = false;
            ConfirmPopup.Instance.Show(error, yes, yes, title);
        });

    /// <summary>The player cannot close it.</summary>
    public override void Hide()
    {
        if (!GameState.IsWaitingForServer)
            base.Hide();
    }

    protected override void OnDestroy()
    {
        GameState.IsWaitingForServer = false;
        base.OnDestroy();
    }
}
