/*
 * Shows one pilot's skills, level, experience and energy. Show and ShowOtherPlayersPilot both set
 * isOwnPilot first and then go through ShowPilot, which stores the pilot and level, fills the
 * texts and opens the popup. Update then keeps energy and experience current, but only for the
 * player's own pilots. The buttons recharge the pilot, pass it on to the squad popup or close this
 * one.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>The details of a pilot: skills, experience and energy.</summary>
public sealed class PilotDetailsPopup : SingletonPopup<PilotDetailsPopup>
{
    const int FramesBetweenUpdates = 30;

    public Image PortraitImage = null!;
    public Image ExperienceBar = null!;
    public Image EnergyBar = null!;
    public Text NameText = null!;
    public Text LevelText = null!;
    public Text ExperienceText = null!;
    public Text EnergyText = null!;
    public Text NextEnergyText = null!;
    public Text RechargeCountText = null!;

    /// <summary>Says what <see cref="SeatButton"/> does.</summary>
    public Text SeatText = null!;
    public GameObject OwnedPanel = null!;
    public GameObject NotOwnedNotice = null!;

    /// <summary>Opens the squad, and gives the pilot a seat in the ship if one is free.</summary>
    public GameObject SeatButton = null!;

    public Button RechargeButton = null!;

    /// <summary>The effects of the three skills.</summary>
    public Text[] SkillTexts = [];

    /// <summary>What each skill gains with the next level.</summary>
    public Text[] SkillGainTexts = [];

    int pilotId;
    /// <summary>
    /// For another player's pilot this is the level passed in, so the skill texts must use it
    /// instead of asking PilotManager.
    /// </summary>
    int shownLevel;

    /// <summary>Whether this is one of the player's pilots, rather than a missing one or another player's.</summary>
    bool isOwnPilot;

    /// <summary>Shows the pilot with the player's own progress.</summary>
    public void Show(int pilot)
    {
        isOwnPilot = PilotManager.IsOwned(pilot);
        ShowPilot(pilot, PilotManager.GetLevel(pilot), isMissing: !isOwnPilot);
    }

    /// <summary>Shows a pilot of another player.</summary>
    public void ShowOtherPlayersPilot(int pilot, int level)
    {
        isOwnPilot = false;
        ShowPilot(pilot, level, isMissing: false);
    }

    /// <param name="isMissing">Whether to tell the player that this pilot is not in the collection yet.</param>
    void ShowPilot(int pilot, int level, bool isMissing)
    {
        pilotId = pilot;
        shownLevel = level;
        PortraitImage.Sprite = PilotBook.LoadPortrait(pilot);
        NameText.Value = PilotBook.GetPilot(pilot).Name;
        LevelText.Value = Localize("level_number", $"{shownLevel}/{PilotManager.MaxLevel}");
        OwnedPanel.SetActive(isOwnPilot);
        NotOwnedNotice.SetActive(isMissing);
        // Hidden while the squad popup exists, because opening that popup is what the button is
        // for.
        SeatButton.SetActive(isOwnPilot && !PilotSquadPopup.HasInstance);
        SeatText.Key = PilotSquadPopup.HasRoomFor(pilot) ? "pilot_seat" : "pilot_to_squad";
        // The number of texts sets the number of skills shown, so SkillGainTexts and the pilot's
        // Skills need at least as many items, in the same order.
        for (int i = 0; i < SkillTexts.Length; i++)
            ShowSkill(i);
        ShowEnergyAndExperience();
        Show();
    }

    void ShowSkill(int index)
    {
        (PilotSkill skill, int rank) = PilotBook.GetPilot(pilotId).Skills[index];
        SkillTexts[index].Value = PilotBook.DescribeSkill((skill, rank), shownLevel);
        if (shownLevel >= PilotManager.MaxLevel)
        {
            SkillGainTexts[index].Value = "";
            return;
        }
        // Bonuses grow evenly, so the gain from level 1 to 2 holds for every level. A skill that
        // runs from 4 to 8 over 20 levels gains 4 / 19, shown as 0.21; one digit would lose much
        // of such small steps.
        SkillGainTexts[index].Value = Localize(
            PilotBook.IsInSeconds(skill) ? "pilot_skill_seconds_per_level" : "pilot_skill_percent_per_level",
            PilotBook.FormatRounded(PilotBook.GetGainPerLevel(skill, rank), 2)
        );
    }

    void ShowEnergyAndExperience()
    {
        if (!isOwnPilot)
            return;
        PilotManager.RegenerateEnergy(pilotId);
        int energy = PilotManager.GetEnergy(pilotId);
        int maxEnergy = PilotManager.MaxEnergy;
        // The cast keeps the fraction: 3 of 10 fills 0.3 of the bar, where whole-number division
        // would give 0.
        EnergyBar.Fill = (float)energy / maxEnergy;
        EnergyText.Value = $"{energy}/{maxEnergy}";
        ExperienceBar.Fill = PilotManager.GetLevelProgress(pilotId);
        ExperienceText.Value = PilotManager.DescribeLevelProgress(pilotId);
        RechargeCountText.Value = "x" + PilotManager.GetRechargeCount();
        RechargeButton.Dim(energy >= maxEnergy);
        TimeSpan timeLeft = PilotManager.GetNextEnergyTime(pilotId) - TrustedTime.Instance.Now;
        // A full pilot waits for nothing. A time already past is left out too, because the format
        // below would print it without its minus sign, like a time still to come.
        bool isRegenerating = energy < maxEnergy && timeLeft > TimeSpan.Zero;
        NextEnergyText.Value = isRegenerating ? timeLeft.ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture) : "";
    }

    protected override void Update()
    {
        // Counts frames, not seconds: at 60 frames per second, this runs twice a second.
        if (Time.Frame % FramesBetweenUpdates == 0)
            ShowEnergyAndExperience();
    }

    public void ClickRecharge()
    {
        SoundManager.PlayClick();
        // Checked first, so that a full pilot never reaches TryRecharge. If TryRecharge fails, the
        // recharge popup opens instead.
        if (PilotManager.GetEnergy(pilotId) >= PilotManager.MaxEnergy)
        {
            ToastManager.Instance.Show(Localize("pilot_rested"));
        }
        else if (PilotManager.TryRecharge(pilotId))
        {
            ShowEnergyAndExperience();
            PilotPopups.Refresh();
        }
        else
        {
            PilotRechargePopup.Instance.Show();
        }
    }

    public void ClickSeat()
    {
        SoundManager.PlayClick();
        // The squad opens from the callback given to Hide. The callback reads pilotId only when it
        // runs, so the field must still hold this pilot then.
        Hide(() => PilotSquadPopup.SeatPilotAndShow(pilotId));
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
