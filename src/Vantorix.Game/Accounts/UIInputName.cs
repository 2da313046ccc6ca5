namespace Vantorix.Game;

/// <summary>The dialog for the player's name and avatar.</summary>
public sealed class UIInputName : SingletonPopup<UIInputName>
{
    const int MinNameLength = 2;
    const double TypingPauseSeconds = 0.7;

    public InputField inputName = null!;
    public Image imgAvatar = null!;
    public List<Button> listBtnSelect = [];
    public Button btnCreate = null!;
    public Button btnAccount = null!;

    Action? OkAction;
    int offlineAva;
    double lastTypedAt = double.NegativeInfinity;

    /// <summary>
    /// Takes no key presses until typing pauses: a player who was writing elsewhere has not noticed this dialog yet,
    /// and would enter the rest of that text as a name.
    /// </summary>
    protected override InputField? RequestedField =>
        Time.UnscaledNow - lastTypedAt < TypingPauseSeconds ? null : inputName;

    protected override void Start()
    {
        for (int i = 0; i < listBtnSelect.Count; i++)
        {
            int avatar = i + 1;
            listBtnSelect[i].Transform.Find("Picture")!.GameObject.Get<Image>()!.Sprite = Avatars.Picture(avatar);
            listBtnSelect[i].OnClick.Set(() => ChoseAvatar(avatar));
        }
        btnCreate.OnClick.Set(ClickCreate);
        inputName.OnSubmit.Set(_ => btnCreate.Click());
        btnAccount.OnClick.Set(ClickAccount);
        ShowChoice();
    }

    /// <summary>
    /// Asks for a name before the player does something that others see. Runs <paramref name="next"/> at once if there
    /// is one already.
    /// </summary>
    public static void EnsureName(Action next)
    {
        if (SyncDataUtil.GetNameUser("") != "")
        {
            next();
            return;
        }
        if (Input.IsTyping && InputField.Focused is not { IsUntouched: true })
            Instance.lastTypedAt = Time.UnscaledNow;
        // Take the focus from the field below, which keeps its draft, so that key presses go to the name.
        InputField.Focused?.Leave();
        Instance.Show(next);
    }

    protected override void Update()
    {
        if (Input.Typed != "" && RequestedField == null)
            lastTypedAt = Time.UnscaledNow;
    }

    /// <param name="okAction">Runs once the name is set.</param>
    public void Show(Action? okAction)
    {
        OkAction = okAction;
        inputName.Value = SyncDataUtil.GetNameUser("");
        offlineAva = Avatars.OwnOrRandom;
        ShowChoice();
        btnAccount.GameObject.SetActive(!MGMonoAccount.IsSignedIn && inputName.Value == "");
        SoundManager.instance.PlaySoundUI(Sounds.SOUND_DAILYTASK_START);
        ShowOnTop();
    }

    public void ChoseAvatar(int value)
    {
        SoundManager.PlayClick();
        offlineAva = value;
        ShowChoice();
    }

    void ShowChoice()
    {
        imgAvatar.Sprite = Avatars.Picture(offlineAva);
        for (int i = 0; i < listBtnSelect.Count; i++)
            listBtnSelect[i].Transform.Find("Mark")!.GameObject.SetActive(i + 1 == offlineAva);
    }

    /// <summary>Returns whether the name is valid. If not, a toast tells the player why.</summary>
    public static bool CheckInputName(string strName)
    {
        if (strName is "" or "NoName")
        {
            ToastManager.instance.Show(Localize("msg_your_name_must_enter_first"));
            return false;
        }
        if (strName.Length < MinNameLength)
        {
            ToastManager.instance.Show(Localize("msg_at_least_x_chars", MinNameLength));
            return false;
        }
        return MGProfanityFilter.Check(strName, true);
    }

    public void ClickCreate()
    {
        SoundManager.PlayClick();
        string name = inputName.Value.Trim();
        if (!CheckInputName(name))
        {
            inputName.FocusAndSelect();
            return;
        }
        Avatars.Own = offlineAva;
        MGEncryptedData.SetString("InputName", name);
        SyncDataUtil.SetNameUser(name);
        SocketManager.Instance.SendName();
        SyncGameManager.SaveBatchData(true, false, SendSaveReason.SetName);
        ServerStartup.Instance.SendProfile();
        HideAndContinue(() =>
        {
            OkAction?.Invoke();
            if (HomeController.instanceExists)
                HomeController.Instance.ShowPlayer();
        });
    }

    /// <summary>Opens the sign-in, because a player on a new device may already have a name.</summary>
    void ClickAccount()
    {
        SoundManager.PlayClick();
        Action? next = OkAction;
        int avatar = offlineAva;
        HideUntilReturn(
            static () => UISignIn.Instance.Show(),
            () =>
            {
                Instance.Show(next);
                Instance.offlineAva = avatar;
                Instance.ShowChoice();
            }
        );
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
