using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// How a player gets into a squad. The names are part of text keys, such as "survival_squad_join".
/// </summary>
public enum SquadEntry
{
    /// <summary>With anybody who is waiting.</summary>
    Quick,

    /// <summary>With a new squad. The player shares its number with friends.</summary>
    Create,

    /// <summary>By the number of a friend's squad.</summary>
    Join,

    /// <summary>Again with the squad of the last race.</summary>
    Again,
}

/// <summary>Popup to enter a squad race. Prices are the same as for other races.</summary>
public sealed class SquadEntryPopup : SingletonPopup<SquadEntryPopup>
{
    public Text TitleText = null!;
    public Text DescriptionText = null!;
    public GameObject SquadNumberPanel = null!;
    public InputField SquadNumberInput = null!;
    public SurvivalPayRow PayRow = null!;

    SquadEntry entry;
    bool isMasterLeague;
    int lastSquadNumber;

    protected override InputField RequestedField => SquadNumberInput;

    protected override void Start() => SquadNumberInput.Submitted.Add(_ => PayRow.FreeButton.Click());

    /// <param name="isMasterLeague">Whether it is a race of the master league.</param>
    /// <param name="lastSquadNumber">Number of the squad that races again; 0 for all other entries.</param>
    public void Show(SquadEntry entry, bool isMasterLeague, int lastSquadNumber = 0)
    {
        this.entry = entry;
        this.isMasterLeague = isMasterLeague;
        this.lastSquadNumber = lastSquadNumber;
        string entryKey = entry.ToString().ToLowerInvariant();
        TitleText.Value = Localize("survival_squad_" + entryKey);
        DescriptionText.Value = Localize("survival_squad_about_" + entryKey);
        bool needsNumber = entry == SquadEntry.Join;
        SquadNumberPanel.SetActive(needsNumber);
        // Without the number field, the text is in the middle.
        DescriptionText.GameObject.Get<UIRect>()!.AnchoredPosition = new(0, needsNumber ? 118 : 44);
        SquadNumberInput.Value = "";
        PayRow.Show(EnterSquad);
        if (PayRow.FreeRewardButton.GameObject.IsActiveSelf)
            AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeRewardPlace.Survival);
        ShowOnTop();
    }

    void EnterSquad(SurvivalPrice price)
    {
        int squad = lastSquadNumber;
        if (entry == SquadEntry.Join && !TryReadNumber(out squad))
        {
            ToastManager.Instance.Show(Localize("survival_squad_number_wrong"));
            RefocusNumber();
            return;
        }
        MatchGate.StartIfAllowed(() =>
        {
            if (entry == SquadEntry.Quick)
            {
                HideWithoutReturn();
                SurvivalRace.Join(SurvivalRaceKind.SurvivalSquad, price, isMasterLeague);
            }
            else
                SquadLobbyScreen.EnterSquad(entry, squad, price, isMasterLeague, onFailed: RefocusNumber);
        });
    }

    bool TryReadNumber(out int squad) =>
        int.TryParse(SquadNumberInput.Value, NumberStyles.None, CultureInfo.InvariantCulture, out squad) && squad > 0;

    void RefocusNumber() => RequestedField.Focus();
}
