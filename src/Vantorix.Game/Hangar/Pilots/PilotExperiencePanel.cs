namespace Vantorix.Game;

/// <summary>
/// The experience that the pilots gain from a battle. It is granted at once when the panel appears. The bars only show
/// it.
/// </summary>
public sealed class PilotExperiencePanel : Component
{
    const int ShipExperiencePerPilotPoint = 3;
    const int MaxExperience = 10;
    const float BarDelay = 1;
    const float BarSeconds = 1.2f;

    /// <summary>In order: captain, co-pilot 1, co-pilot 2.</summary>
    public PilotExperienceRow[] PilotRows = [];

    /// <summary>Returns the experience for each pilot, from 1 to 10, based on the experience of the ships.</summary>
    public static int CalculatePilotExperience(int shipExperience) =>
        Math.Clamp(shipExperience / ShipExperiencePerPilotPoint, 1, MaxExperience);

    /// <summary>Whether a pilot of this battle can still gain experience.</summary>
    internal static bool CanAnyPilotLearn =>
        BattleEquipment.IsCaptainActive
        && PlayerEnergy.PilotsAboard.Any(static pilot => !PilotManager.IsAtMaxLevel(pilot));

    public void Show(int shipExperience)
    {
        bool isShown = CanAnyPilotLearn;
        GameObject.SetActive(isShown);
        if (!isShown)
            return;
        int gain = CalculatePilotExperience(shipExperience);
        string token = BindingTokens.Create();
        int[] pilots =
        [
            PilotManager.GetCaptain(),
            BattleEquipment.IsCoPilot1Active ? PilotManager.GetCoPilot(1) : 0,
            BattleEquipment.IsCoPilot2Active ? PilotManager.GetCoPilot(2) : 0,
        ];
        for (int i = 0; i < PilotRows.Length; i++)
        {
            PilotRows[i].GameObject.SetActive(pilots[i] > 0);
            if (pilots[i] > 0)
                PilotRows[i].GrantExperience(pilots[i], gain, token, BarDelay, BarSeconds);
        }
    }
}

/// <summary>One of the pilots. The bar fills, and starts again at a new level.</summary>
public sealed class PilotExperienceRow : Component
{
    public Image PortraitImage = null!;
    public Image ExperienceBar = null!;
    public Text LevelText = null!;
    public Text ExperienceText = null!;
    public Text GainText = null!;

    /// <summary>Grants the experience at once, and then lets the bar fill up to it.</summary>
    internal void GrantExperience(int pilot, int gain, string token, float delay, float seconds)
    {
        PortraitImage.Sprite = PilotBook.LoadPortrait(pilot);
        ShowLevelAndProgress(pilot);
        int levelBefore = PilotManager.GetLevel(pilot);
        float progressBefore = PilotManager.GetLevelProgress(pilot);
        bool canLearn = !PilotManager.IsAtMaxLevel(pilot);
        GainText.Value = canLearn ? Localize("pilot_experience_gain", gain) : "";
        if (canLearn)
            PilotManager.AddExperience(pilot, gain, token);
        bool hasNewLevel = PilotManager.GetLevel(pilot) != levelBefore;
        FillBar(pilot, progressBefore, hasNewLevel, delay, seconds);
    }

    void ShowLevelAndProgress(int pilot)
    {
        LevelText.Value = Localize("level_number", PilotManager.GetLevel(pilot));
        ExperienceText.Value = PilotManager.DescribeLevelProgress(pilot);
        ExperienceBar.Fill = PilotManager.GetLevelProgress(pilot);
    }

    /// <summary>Lets the bar fill up from the old progress to the current one. Shows a new level on the way.</summary>
    void FillBar(int pilot, float progressBefore, bool hasNewLevel, float delay, float seconds)
    {
        int level = PilotManager.GetLevel(pilot);
        bool isLevelUpDue = hasNewLevel;
        // A progress above 1 belongs to the new level.
        float newProgress = PilotManager.GetLevelProgress(pilot) + (hasNewLevel ? 1 : 0);
        Tween
            .Value(progressBefore, newProgress, seconds, ShowProgress, GameObject)
            .Delay(delay)
            .RunWhilePaused()
            .OnComplete(() => ShowLevelAndProgress(pilot));

        void ShowProgress(float progress)
        {
            ExperienceBar.Fill = progress > 1 ? progress - 1 : progress;
            if (!isLevelUpDue || progress < 1)
                return;
            isLevelUpDue = false;
            PlayLevelUp(level);
        }
    }

    void PlayLevelUp(int level)
    {
        LevelText.Value = Localize("level_number", level);
        LevelText.Transform.BounceScale(new Vector2(0.4f), 0.5f, 3).RunWhilePaused();
        SoundManager.Instance.PlayInterfaceSound(Sounds.Upgrade, isOneShot: true, minGap: 0.2f);
    }
}
