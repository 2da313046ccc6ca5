/*
 * Grants the pilots of the last battle their experience and animates it. Show hides the panel if
 * no pilot aboard can learn; otherwise it works out one gain for all of them and calls Learn for
 * each occupied seat. Learn stores the new experience at once and then plays a bar from the old
 * progress to the new, so closing the panel early loses nothing but the animation.
 */
namespace Vantorix.Game;

/// <summary>
/// The experience that pilots have gained in the last battle. It is granted when the panel appears; the bars only show
/// it.
/// </summary>
public sealed class UIPilotAddEXP : Component
{
    const int Share = 3;
    const int MaxExperience = 10;
    const float BarDelay = 1;
    const float BarSeconds = 1.2f;

    /// <summary>Captain, co-pilot 1, co-pilot 2.</summary>
    public PilotGain[] pilots = [];

    /// <summary>Returns the experience for each pilot, from 1 to 10, based on the experience of the ships.</summary>
    public static int ExperienceFor(int shipExperience) => Math.Clamp(shipExperience / Share, 1, MaxExperience);

    /// <summary>Whether a pilot of this battle can still gain experience.</summary>
    internal static bool CanAnyPilotLearn =>
        ItemManager.isActivePilot && ItemManager.PilotsAboard.Any(static pilot => !PilotManager.IsAtMaxLevel(pilot));

    public void Show(int shipExperience)
    {
        bool isShown = CanAnyPilotLearn;
        GameObject.SetActive(isShown);
        if (!isShown)
            return;
        // The division drops the remainder before clamping: 20 gives 6, 2 gives 0 and is raised to
        // 1, and 45 gives 15 and is cut to 10.
        int gain = ExperienceFor(shipExperience);
        // All pilots of this call share one token, so their gains carry the same id.
        string token = MGUtils.NewId_FromRandomLong();
        // The order must match the pilots array, which can have at most three entries. 0 stands
        // for an empty or inactive seat, and its panel is hidden below.
        int[] seats =
        [
            PilotManager.GetPilotUsing(),
            ItemManager.isActiveCoPilot1 ? PilotManager.GetCoPilotUsing(1) : 0,
            ItemManager.isActiveCoPilot2 ? PilotManager.GetCoPilotUsing(2) : 0,
        ];
        for (int i = 0; i < pilots.Length; i++)
        {
            pilots[i].GameObject.SetActive(seats[i] > 0);
            if (seats[i] > 0)
                pilots[i].Learn(seats[i], gain, token, BarDelay, BarSeconds);
        }
    }
}

/// <summary>One of the pilots. The bar fills, and starts again at a new level.</summary>
public sealed class PilotGain : Component
{
    public Image imgPilot = null!;
    public Image barEXP = null!;
    public Text txtLevel = null!;
    public Text txtExp = null!;
    public Text txtAdd = null!;

    internal void Learn(int pilot, int gain, string token, float delay, float seconds)
    {
        // Level, text and progress must be read before AddPilotEXP, because the animation starts
        // from these old values.
        int levelBefore = PilotManager.GetPilotLevel(pilot);
        txtExp.Value = PilotManager.GetProgressText(pilot);
        float from = PilotManager.GetPilotProgress(pilot);
        bool canLearn = !PilotManager.IsAtMaxLevel(pilot);
        if (canLearn)
            PilotManager.AddPilotEXP(pilot, gain, token);
        int level = PilotManager.GetPilotLevel(pilot);
        // A new level adds a full bar to the target. Going from 0.8 to 0.3 of the next level gives
        // 1.3, so the bar runs from 0.8 to 1 and then from 0 to 0.3. Several levels at once still
        // add just one full bar.
        float to = PilotManager.GetPilotProgress(pilot) + (level > levelBefore ? 1 : 0);
        LocalizationManager texts = LocalizationManager.Instance;
        imgPilot.Sprite = PilotBook.Portrait(pilot);
        txtAdd.Value = canLearn ? texts.GetLocalizedValue("pilot_exp_gain", gain) : "";
        txtLevel.Value = texts.GetLocalizedValue("grade_with_value", levelBefore);
        barEXP.Fill = from;
        // Starts as true without a new level, which keeps ShowProgress from playing the level
        // effect. With one, it turns true at the first step that reaches 1, so the effect plays
        // once.
        bool isLevelShown = level == levelBefore;
        Tween
            .Value(from, to, seconds, ShowProgress, GameObject)
            .Delay(delay)
            .Unscaled()
            .OnComplete(() =>
            {
                // Sets the final state from the stored values. This matters if the target is
                // exactly 1: ShowProgress leaves the bar full there, while the new level starts at
                // 0.
                txtLevel.Value = texts.GetLocalizedValue("grade_with_value", level);
                txtExp.Value = PilotManager.GetProgressText(pilot);
                barEXP.Fill = PilotManager.GetPilotProgress(pilot);
            });

        void ShowProgress(float progress)
        {
            barEXP.Fill = progress > 1 ? progress - 1 : progress;
            if (isLevelShown || progress < 1)
                return;
            isLevelShown = true;
            txtLevel.Value = texts.GetLocalizedValue("grade_with_value", level);
            txtLevel.Transform.PunchScale(new Vector2(0.4f), 0.5f, 3).Unscaled();
            SoundManager.Instance.PlaySoundUI(Sounds.SOUND_UPGRADE, isOneShot: true, dupDelay: 0.2f);
        }
    }
}
