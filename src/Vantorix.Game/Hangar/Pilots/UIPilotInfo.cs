/*
 * Shows one pilot, either the player's own progress or a given level of a pilot that isn't the
 * player's. Show stores the pilot, the level and the ownership in fields, which ShowIndex and
 * ShowState then read, so the fields must be set first. Update repeats ShowState while the popup
 * runs, to keep energy and countdown current; name, level and skills change only with another
 * Show. Recharging happens here, whereas seating is passed on to UIPilotSquad.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>The details of a pilot: skills, experience and energy.</summary>
public sealed class UIPilotInfo : SingletonPopup<UIPilotInfo>
{
    const int FramesBetweenUpdates = 30;

    public Image imgPilot = null!;
    public Image barEXP = null!;
    public Image barEnergy = null!;
    public Text txtName = null!;
    public Text txtLevel = null!;
    public Text txtExp = null!;
    public Text txtEnergy = null!;
    public Text txtTimeEnergy = null!;
    public Text txtEnergyItem = null!;
    public Text txtEquip = null!;
    public GameObject playerObj = null!;
    public GameObject notOwned = null!;
    public GameObject btnEquip = null!;
    public Button btnRecharge = null!;

    /// <summary>The three skills, and how much each of them gains per level.</summary>
    public Text[] txtOption = [];
    public Text[] txtOptionAdd = [];

    int idPilot;
    int lvPilot;
    bool isOwn;

    /// <summary>Shows the pilot with the player's own progress.</summary>
    public void Show(int pilot) => Show(pilot, true, 0);

    /// <summary>
    /// The pilotLevel argument counts only if isPlayer is false; otherwise the stored level
    /// replaces it. Without isPlayer, isOwn is false too, so the player's energy and experience
    /// stay out of the popup, and so does the notice that the pilot isn't owned.
    /// </summary>
    public void Show(int pilot, bool isPlayer, int pilotLevel)
    {
        idPilot = pilot;
        isOwn = isPlayer && PilotManager.GetPilotUnlock(pilot) == 1;
        lvPilot = isPlayer ? PilotManager.GetPilotLevel(pilot) : pilotLevel;
        imgPilot.Sprite = PilotBook.Portrait(pilot);
        txtName.Value = PilotBook.Of(pilot).Name;
        txtLevel.Value = Localize("grade_with_value", $"{lvPilot}/{PilotManager.pilotExpRequire.Length}");
        playerObj.SetActive(isOwn);
        notOwned.SetActive(isPlayer && !isOwn);
        btnEquip.SetActive(isOwn && !UIPilotSquad.hasInstance);
        // Matches what ClickEquip will do: with a free seat for this pilot, UIPilotSquad.ShowWith
        // seats the pilot; otherwise it just opens the squad.
        txtEquip.Key = UIPilotSquad.HasRoomFor(pilot) ? "pilot_seat" : "pilot_to_squad";
        for (int option = 0; option < txtOption.Length; option++)
            ShowIndex(option);
        ShowState();
        Show();
    }

    void ShowIndex(int option)
    {
        (PilotSkill skill, int rank) = PilotBook.Of(idPilot).Skills[option];
        txtOption[option].Value = PilotBook.SkillText((skill, rank), lvPilot);
        // At the highest level, which equals the length of pilotExpRequire, there is no next level
        // and the gain text stays empty.
        bool canGrow = lvPilot < PilotManager.pilotExpRequire.Length;
        txtOptionAdd[option].Value = !canGrow
            ? ""
            : Localize(
                PilotBook.IsInSeconds(skill) ? "txt_next_pilot_lvs" : "txt_next_pilot_lvp",
                PilotBook.Round(PilotBook.GainPerLevel(skill, rank), 2)
            );
    }

    void ShowState()
    {
        if (!isOwn)
            return;
        // The energy is brought up to date before it is read, so that the bar and the countdown
        // describe the same state.
        PilotManager.UpdatePilotEnergy(idPilot);
        int energy = PilotManager.GetPilotEnergy(idPilot);
        int maxEnergy = PilotManager.MaxEnergy;
        barEnergy.Fill = (float)energy / maxEnergy;
        txtEnergy.Value = $"{energy}/{maxEnergy}";
        barEXP.Fill = PilotManager.GetPilotProgress(idPilot);
        txtExp.Value = PilotManager.GetProgressText(idPilot);
        txtEnergyItem.Value = "x" + PilotManager.GetItemRecharge();
        btnRecharge.Dim(energy >= maxEnergy);
        TimeSpan left = PilotManager.NextEnergyTime(idPilot) - TrustedTime.Instance.Now;
        // The countdown disappears when the energy is full, and also when the time has run out, so
        // that no negative time is shown.
        txtTimeEnergy.Value =
            energy < maxEnergy && left > TimeSpan.Zero
                ? left.ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture)
                : "";
    }

    protected override void Update()
    {
        // At 60 frames per second, this refreshes the state twice a second.
        if (Time.Frame % FramesBetweenUpdates == 0)
            ShowState();
    }

    public void ClickRecharge()
    {
        SoundManager.PlayClick();
        // There are three outcomes: a rested pilot gets a message and uses no recharge, a
        // successful recharge refreshes this popup and the other open ones, and a failed one leads
        // to the store.
        if (PilotManager.GetPilotEnergy(idPilot) >= PilotManager.MaxEnergy)
        {
            ToastManager.instance.Show(Localize("pilot_rested"));
        }
        else if (PilotManager.TryRecharge(idPilot))
        {
            ShowState();
            UIPilotForce.RefreshAll();
        }
        else
        {
            UIPilotBuyEnergy.Instance.Show();
        }
    }

    public void ClickEquip()
    {
        SoundManager.PlayClick();
        // The seating is passed to Hide as a callback instead of being run directly here.
        Hide(() => UIPilotSquad.ShowWith(idPilot));
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
