namespace Vantorix.Game;

/// <summary>The dialog for the player's name and avatar.</summary>
public sealed class PlayerNamePopup : SingletonPopup<PlayerNamePopup>
{
    const int MinNameLength = 2;

    public InputField NameInput = null!;
    public Image AvatarImage = null!;
    public List<Button> AvatarButtons = [];
    public Button ConfirmButton = null!;
    public Button SignInButton = null!;

    Action? onNameSet;
    int chosenAvatar;

    // The dialog may open while the player is typing elsewhere, for example in a chat. The next keys are still meant
    // for that text, and must not become a name. So the name field only gets the keyboard after a pause of this length.
    const double TypingPauseSeconds = 0.7;

    /// <summary>When the player last typed something that was meant for another field.</summary>
    double lastTypedElsewhere = double.NegativeInfinity;

    bool IsTypingElsewhere => Time.UnscaledNow - lastTypedElsewhere < TypingPauseSeconds;

    protected override InputField? RequestedField => IsTypingElsewhere ? null : NameInput;

    protected override void Update()
    {
        if (Input.TypedText != "" && IsTypingElsewhere)
            lastTypedElsewhere = Time.UnscaledNow;
    }

    protected override void Start()
    {
        for (int i = 0; i < AvatarButtons.Count; i++)
        {
            int avatar = i + 1;
            AvatarButtons[i].Transform.Find("Avatar")!.GameObject.Get<Image>()!.Sprite = Avatars.GetPicture(avatar);
            AvatarButtons[i].Clicked.SetOnlyListener(() => ChooseAvatar(avatar));
        }
        ConfirmButton.Clicked.SetOnlyListener(ClickConfirm);
        NameInput.Submitted.SetOnlyListener(_ => ConfirmButton.Click());
        SignInButton.Clicked.SetOnlyListener(ClickSignIn);
        ShowChosenAvatar();
    }

    /// <summary>
    /// Asks for a name before the player does something that others see. Runs <paramref name="next"/> at once if there
    /// is one already.
    /// </summary>
    public static void EnsureName(Action next)
    {
        if (ProgressStore.GetPlayerName("") != "")
        {
            next();
            return;
        }
        // A field that got the focus by itself does not count until the player has typed something into it.
        bool isTyping = Input.IsTyping && InputField.Focused is not { IsUntouched: true };
        if (isTyping)
            Instance.lastTypedElsewhere = Time.UnscaledNow;
        // Take the focus from the field below, which keeps its draft, so that key presses go to the name.
        InputField.Focused?.EndEditing();
        Instance.Show(next);
    }

    /// <param name="next">Runs once the name is set.</param>
    public void Show(Action? next)
    {
        onNameSet = next;
        NameInput.Value = ProgressStore.GetPlayerName("");
        chosenAvatar = Avatars.ChosenOrRandomAvatar;
        ShowChosenAvatar();
        SignInButton.GameObject.SetActive(!PlayerAccount.IsSignedIn && NameInput.Value == "");
        SoundManager.Instance.PlayInterfaceSound(Sounds.TaskPopup);
        ShowOnTop();
    }

    public void ChooseAvatar(int avatar)
    {
        SoundManager.PlayClick();
        chosenAvatar = avatar;
        ShowChosenAvatar();
    }

    void ShowChosenAvatar()
    {
        AvatarImage.Sprite = Avatars.GetPicture(chosenAvatar);
        for (int i = 0; i < AvatarButtons.Count; i++)
        {
            int avatar = i + 1;
            AvatarButtons[i].Transform.Find("Mark")!.GameObject.SetActive(avatar == chosenAvatar);
        }
    }

    /// <summary>Returns whether the name is valid. If not, a toast tells the player why.</summary>
    public static bool ValidateName(string name)
    {
        if (name is "" or "NoName")
        {
            ToastManager.Instance.Show(Localize("msg_your_name_must_enter_first"));
            return false;
        }
        if (name.Length < MinNameLength)
        {
            ToastManager.Instance.Show(Localize("player_name_too_short", MinNameLength));
            return false;
        }
        return ProfanityFilter.CheckAndNotify(name);
    }

    public void ClickConfirm()
    {
        SoundManager.PlayClick();
        string name = NameInput.Value.Trim();
        if (!ValidateName(name))
        {
            NameInput.Focus();
            return;
        }
        Avatars.ChosenAvatar = chosenAvatar;
        SaveData.SetString("InputName", name);
        ProgressStore.SetPlayerName(name);
        SocialConnection.Instance.SendName();
        ProgressSync.RequestSave(isUrgent: false, SaveUploadReason.SetName);
        StartupRequests.Instance.SendProfile();
        HideAndContinue(() =>
        {
            onNameSet?.Invoke();
            if (HomeScreen.HasInstance)
                HomeScreen.Instance.ShowPlayer();
        });
    }

    /// <summary>Opens the sign-in, because a player on a new device may already have a name.</summary>
    void ClickSignIn()
    {
        SoundManager.PlayClick();
        Action? next = onNameSet;
        int avatar = chosenAvatar;
        HideUntilReturn(
            static () => SignInPopup.Instance.Show(),
            () =>
            {
                Instance.Show(next);
                Instance.chosenAvatar = avatar;
                Instance.ShowChosenAvatar();
            }
        );
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
