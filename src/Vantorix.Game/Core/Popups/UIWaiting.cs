namespace Vantorix.Game;

/// <summary>Covers the screen while a server is being waited for. It stays until its caller hides it.</summary>
public class UIWaiting : SingletonPopup<UIWaiting>
{
    bool wasShown;

    public void Show()
    {
        wasShown = true;
        Show(null, true, null);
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
            HideForNext(next);
        else
            // A match has begun meanwhile and closed everything: what was asked for must not come over it.
            GameObject.DestroyNow();
    }

    /// <summary>Ends with a message, or with a question when there is something to try again.</summary>
    public void Hide(string error, Action? yes = null, string title = "") => End(() =>
    {
        GAMESTATE.isWaiting = false;
        DialogConfirm.Instance.Show(error, yes, yes, title);
    });

    /// <summary>Nobody can wave it away.</summary>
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
