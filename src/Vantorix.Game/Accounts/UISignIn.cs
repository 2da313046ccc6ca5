namespace Vantorix.Game;

/// <summary>The card that stands in for all sign-in services: a name and a password.</summary>
public sealed class UISignIn : SingletonPopup<UISignIn>
{
    const int ShortestPassword = 6;

    public InputField ifName = null!, ifPassword = null!;
    public Text txtProblem = null!;
    public Button btnSignIn = null!;

    public void Show()
    {
        txtProblem.Value = FirstAccount.HasGift ? Say("account_first_gift", FirstAccount.Crystals, FirstAccount.Gold) : "";
        Show(null, true, null);
    }

    public void OnClickSignIn()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (ifName.Value.Trim().Length < 2 || ifPassword.Value.Length < ShortestPassword)
        {
            Tell("account_too_short");
            return;
        }
        btnSignIn.Interactable = false;
        Tell("account_signing_in");
        MGMonoAccount.Instance.SignIn(ifName.Value.Trim(), ifPassword.Value, problem =>
        {
            if (!this.IsAlive())
                return;
            btnSignIn.Interactable = true;
            if (problem != null)
                Tell(problem);
            else
                Hide(Welcome);
        });
    }

    static void Welcome()
    {
        if (MGMonoAccount.IsNew && FirstAccount.Claim() is { } gift)
            UIRewardAll.instance.Show(gift);
        if (!SyncGameManager.IsSettling)
            ToastManager.instance.Show(Say(MGMonoAccount.IsNew ? "account_made" : "mna_link_success", MGMonoAccount.socialName));
    }

    void Tell(string key) => txtProblem.Value = Say(key);

    public void OnClickClose()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide();
    }
}
