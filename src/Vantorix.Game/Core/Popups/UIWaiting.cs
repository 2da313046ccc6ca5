namespace Vantorix.Game;

/// <summary>Covers the screen while the game waits for a server. It stays until its caller hides it.</summary>
public class UIWaiting : SingletonPopup<UIWaiting>
{
    bool wasShown;

    public void Show()
    {
        wasShown = true;
        ShowOnTop();
        GAMESTATE.isWaiting = true;
    }

    public void Hide(Action? hideAction, string title = "")
    {
        GAMESTATE.isWaiting = false;
        End(hideAction);
    }

    void End(Action? next)
    {
        if (wasShown)
            HideAndContinue(next);
        else
            // A match has begun meanwhile and closed all popups. The result of the request must not cover it.
            GameObject.DestroyNow();
    }

    /// <summary>Closes with an error message, or with a question if <paramref name="yes"/> can try again.</summary>
    public void Hide(string error, Action? yes = null, string title = "") =>
        End(() =>
        {
            GAMESTATE.isWaiting = false;
            DialogConfirm.Instance.Show(error, yes, yes, title);
        });

    /// <summary>The player cannot close it.</summary>
    public override void Hide()
    {
        if (!GAMESTATE.isWaiting)
            base.Hide();
    }

    protected override void OnDestroy()
    {
        GAMESTATE.isWaiting = false;
        base.OnDestroy();
    }
}
