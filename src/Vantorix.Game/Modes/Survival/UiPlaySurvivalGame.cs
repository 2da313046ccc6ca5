using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// How a player gets into a squad: with anybody who is waiting, with a new squad number to share, by the number of a
/// friend's squad, or with the squad of the last race.
/// </summary>
public enum SquadEntry
{
    Quick,
    Create,
    Join,
    Again,
}

/// <summary>Popup to enter a squad race. Prices are the same as for other races.</summary>
public sealed class UiPlaySurvivalGame : SingletonPopup<UiPlaySurvivalGame>
{
    public Text txtTitle = null!;
    public Text txtAbout = null!;
    public GameObject number = null!;
    public InputField inputText = null!;
    public SurvivalPayRow pay = null!;

    SquadEntry entry;
    bool isMaster;
    int lastSquad;

    protected override InputField? RequestedField => entry == SquadEntry.Join ? inputText : null;

    protected override void Start() => inputText.OnSubmit.Add(_ => pay.free.Click());

    /// <param name="lastSquad">Number of the squad that races again.</param>
    public void Show(SquadEntry entry, bool isMaster, int lastSquad = 0)
    {
        this.entry = entry;
        this.isMaster = isMaster;
        this.lastSquad = lastSquad;
        txtTitle.Value = Localize("survival_squad_" + entry.ToString().ToLowerInvariant());
        txtAbout.Value = Localize("survival_squad_about_" + entry.ToString().ToLowerInvariant());
        number.SetActive(entry == SquadEntry.Join);
        // Without the number field, the text is in the middle.
        txtAbout.GameObject.Get<UIRect>()!.AnchoredPosition = new(0, entry == SquadEntry.Join ? 118 : 44);
        inputText.Value = "";
        pay.Show(Enter);
        if (pay.video.GameObject.ActiveSelf)
            AnalyticsManager.Instance.VideoPopupShow(PlacementName.Survival);
        ShowOnTop();
    }

    void Enter(SurvivalPrice price)
    {
        int squad = lastSquad;
        if (entry == SquadEntry.Join && !TryReadNumber(out squad))
        {
            ToastManager.instance.Show(Localize("survival_squad_number_wrong"));
            RefocusNumber();
            return;
        }
        MatchGate.Enter(() =>
        {
            if (entry != SquadEntry.Quick)
            {
                LobbySurvivalSquad.Enter(entry, squad, price, isMaster, RefocusNumber);
                return;
            }
            Hide();
            SurvivalManager.Join(PvPSurvivalType.SurvivalSquad, price, isMaster);
        });
    }

    bool TryReadNumber(out int squad) =>
        int.TryParse(inputText.Value, NumberStyles.None, CultureInfo.InvariantCulture, out squad) && squad > 0;

    void RefocusNumber() => RequestedField?.FocusAndSelect();
}
