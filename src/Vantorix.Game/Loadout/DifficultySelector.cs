namespace Vantorix.Game;

/// <summary>Lets the player choose one of three difficulties, and marks those that are already passed.</summary>
public sealed class DifficultySelector : Component
{
    public const int MaxDifficulty = 2;

    static readonly LocalizationKey[] NameKeys =
    [
        LocalizationKey.btn_medium,
        LocalizationKey.btn_hard,
        LocalizationKey.title_crazy_mode,
    ];

    public Button EasierButton = null!;
    public Button HarderButton = null!;
    public Text NameText = null!;
    public Image Plate = null!;

    /// <summary>One for each difficulty, lit if it is passed.</summary>
    public Image[] Stars = [];

    Action onChanged = null!;

    /// <summary>The selected difficulty, from 0.</summary>
    public int Selected { get; private set; }

    public void Initialize(int selected, Action onChanged)
    {
        Selected = Math.Clamp(selected, 0, MaxDifficulty);
        this.onChanged = onChanged;
        EasierButton.Clicked.SetOnlyListener(() => Change(-1));
        HarderButton.Clicked.SetOnlyListener(() => Change(1));
    }

    void Change(int step)
    {
        SoundManager.PlayClick();
        Selected = Math.Clamp(Selected + step, 0, MaxDifficulty);
        onChanged();
        Plate.Transform.LocalScale = Vector2.One;
        Plate.Transform.BounceScale(new Vector2(0.08f), 0.25f, 2).RunWhilePaused();
    }

    /// <param name="passed">The number of difficulties that are already passed.</param>
    public void Show(int passed)
    {
        EasierButton.GameObject.SetActive(Selected > 0);
        HarderButton.GameObject.SetActive(Selected < MaxDifficulty);
        NameText.Value = Localize(NameKeys[Selected]);
        NameText.Color = SideBattleView.DifficultyColors[Selected];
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

    /// <summary>
    /// Returns whether the selected difficulty is unlocked. If not, this tells the player to pass the one before it.
    /// </summary>
    /// <param name="passed">The number of difficulties that are already passed.</param>
    public bool CheckUnlocked(int passed)
    {
        if (Selected <= passed)
            return true;
        ToastManager.Instance.Show(Localize(Selected == 1 ? "msg_pass_medium" : "msg_pass_hard_mode_first"));
        return false;
    }
}
