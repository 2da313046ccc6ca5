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
    public Text EquipText = null!;
    public GameObject OwnedPanel = null!;
    public GameObject NotOwnedNotice = null!;
    public GameObject EquipButton = null!;
    public Button RechargeButton = null!;

    /// <summary>The three skills, and how much each of them gains per level.</summary>
    public Text[] SkillTexts = [];
    public Text[] SkillGainTexts = [];

    int pilotId;
    int shownLevel;
    bool isOwned;

    /// <summary>Shows the pilot with the player's own progress.</summary>
    public void Show(int pilot) => Show(pilot, true, 0);

    public void Show(int pilot, bool isPlayer, int pilotLevel)
    {
        pilotId = pilot;
        isOwned = isPlayer && PilotManager.GetOwnedState(pilot) == 1;
        shownLevel = isPlayer ? PilotManager.LevelOf(pilot) : pilotLevel;
        PortraitImage.Sprite = PilotBook.Portrait(pilot);
        NameText.Value = PilotBook.Of(pilot).Name;
        LevelText.Value = Localize("grade_with_value", $"{shownLevel}/{PilotManager.ExperienceToNextLevel.Length}");
        OwnedPanel.SetActive(isOwned);
        NotOwnedNotice.SetActive(isPlayer && !isOwned);
        EquipButton.SetActive(isOwned && !PilotSquadPopup.HasInstance);
        EquipText.Key = PilotSquadPopup.HasRoomFor(pilot) ? "pilot_seat" : "pilot_to_squad";
        for (int option = 0; option < SkillTexts.Length; option++)
            ShowSkill(option);
        ShowEnergyAndExperience();
        Show();
    }

    void ShowSkill(int option)
    {
        (PilotSkill skill, int rank) = PilotBook.Of(pilotId).Skills[option];
        SkillTexts[option].Value = PilotBook.SkillText((skill, rank), shownLevel);
        bool canGrow = shownLevel < PilotManager.ExperienceToNextLevel.Length;
        SkillGainTexts[option].Value = !canGrow
            ? ""
            : Localize(
                PilotBook.IsInSeconds(skill) ? "txt_next_pilot_lvs" : "txt_next_pilot_lvp",
                PilotBook.RoundedText(PilotBook.GainPerLevel(skill, rank), 2)
            );
    }

    void ShowEnergyAndExperience()
    {
        if (!isOwned)
            return;
        PilotManager.RegenerateEnergy(pilotId);
        int energy = PilotManager.EnergyOf(pilotId);
        int maxEnergy = PilotManager.MaxEnergy;
        EnergyBar.Fill = (float)energy / maxEnergy;
        EnergyText.Value = $"{energy}/{maxEnergy}";
        ExperienceBar.Fill = PilotManager.LevelProgressOf(pilotId);
        ExperienceText.Value = PilotManager.LevelProgressText(pilotId);
        RechargeCountText.Value = "x" + PilotManager.RechargeCount();
        RechargeButton.Dim(energy >= maxEnergy);
        TimeSpan left = PilotManager.NextEnergyTime(pilotId) - TrustedTime.Instance.Now;
        NextEnergyText.Value =
            energy < maxEnergy && left > TimeSpan.Zero
                ? left.ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture)
                : "";
    }

    protected override void Update()
    {
        if (Time.Frame % FramesBetweenUpdates == 0)
            ShowEnergyAndExperience();
    }

    public void ClickRecharge()
    {
        SoundManager.PlayClick();
        if (PilotManager.EnergyOf(pilotId) >= PilotManager.MaxEnergy)
        {
            ToastManager.Instance.Show(Localize("pilot_rested"));
        }
        else if (PilotManager.TryRecharge(pilotId))
        {
            ShowEnergyAndExperience();
            PilotListPopup.RefreshPilotPopups();
        }
        else
        {
            PilotRechargePopup.Instance.Show();
        }
    }

    public void ClickEquip()
    {
        SoundManager.PlayClick();
        Hide(() => PilotSquadPopup.SeatPilotAndShow(pilotId));
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
