namespace Vantorix.Game;

/// <summary>Lets the player choose one of three difficulties, and marks those that are already passed.</summary>
public sealed class DifficultySelector : Component
{
    public Button EasierButton = null!;
    public Button HarderButton = null!;
    public Text NameText = null!;
    public Image Plate = null!;

    /// <summary>One for each difficulty, lit if it is passed.</summary>
    public Image[] Stars = [];

    Action onChanged = null!;

    public int Selected { get; private set; } = Difficulties.Normal;

    public void Initialize(int selected, Action onChanged)
    {
        Selected = Difficulties.Clamp(selected);
        this.onChanged = onChanged;
        EasierButton.Clicked.SetOnlyListener(() => Change(-1));
        HarderButton.Clicked.SetOnlyListener(() => Change(1));
    }

    void Change(int step)
    {
        SoundManager.PlayClick();
        Selected = Difficulties.Clamp(Selected + step);
        onChanged();
        Plate.Transform.LocalScale = Vector2.One;
        Plate.Transform.BounceScale(new Vector2(0.08f), 0.25f, 2).RunWhilePaused();
    }

    /// <param name="passed">The number of difficulties that are already passed.</param>
    public void Show(int passed)
    {
        EasierButton.GameObject.SetActive(Selected > Difficulties.Normal);
        HarderButton.GameObject.SetActive(Selected < Difficulties.Crazy);
        NameText.Value = Difficulties.GetName(Selected);
        NameText.Color = Difficulties.GetColor(Selected);
        for (int i = 0; i < Stars.Length; i++)
            Stars[i].Sprite = Sprite.Load(i < passed ? "ui/star-on" : "ui/star-off");
    }

    public void Hide()
    {
        EasierButton.GameObject.SetActive(false);
        HarderButton.GameObject.SetActive(false);
        Plate.GameObject.SetActive(false);
        foreach (Image star in Stars)
            star.GameObject.SetActive(false);
    }

    /// <summary>Returns whether the selected difficulty is unlocked, because the one before it is passed.</summary>
    /// <param name="passed">The number of difficulties that are already passed.</param>
    public bool IsUnlocked(int passed) => Selected <= passed + 1;

    /// <summary>
    /// If the selected difficulty is locked, tells the player to pass the one before it, and returns true.
    /// </summary>
    /// <inheritdoc cref="IsUnlocked"/>
    public bool ExplainIfLocked(int passed)
    {
        if (IsUnlocked(passed))
            return false;
        bool isHard = Selected == Difficulties.Hard;
        ToastManager.Instance.Show(Localize(isHard ? "loadout_win_normal_first" : "msg_pass_hard_mode_first"));
        return true;
    }
}
