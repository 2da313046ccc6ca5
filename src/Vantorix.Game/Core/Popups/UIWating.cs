namespace Vantorix.Game;

/// <summary>Covers the screen while a server is being waited for. It stays until its caller hides it.</summary>
public class UIWating : SingletonPopup<UIWating>
{
    bool wasShown;

    public void Show()
    {
        wasShown = true;
        Show(null, true, null);
        GAMESTATE.isWaitting = true;
    }

    public void Hide(Action? hideAction, string titile = "")
    {
        GAMESTATE.isWaitting = false;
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
    public void Hide(string error, Action? yes = null, string titile = "") => End(() =>
    {
        GAMESTATE.isWaitting = false;
        DialogConfirm.Instance.Show(error, yes, yes, titile);
    });

    /// <summary>Nobody can wave it away.</summary>
    public override void Hide()
    {
        if (!GAMESTATE.isWaitting)
            base.Hide();
    }

    protected override void OnDestroy()
    {
        GAMESTATE.isWaitting = false;
        base.OnDestroy();
    }
}
