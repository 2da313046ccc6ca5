namespace Vantorix.Game;

/// <summary>Covers the screen while a server is being waited for. It stays until its caller hides it.</summary>
public class UIWating : SingletonPopup<UIWating>
{
    public void Show()
    {
        Show(null, true, null);
        GAMESTATE.isWaitting = true;
    }

    public void Hide(Action? hideAction, string titile = "")
    {
        GAMESTATE.isWaitting = false;
        base.Hide(hideAction);
    }

    /// <summary>Ends with a message, or with a question when there is something to try again.</summary>
    public void Hide(string error, Action? yes = null, string titile = "") => base.Hide(() =>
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
