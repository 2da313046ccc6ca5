using System.Globalization;

namespace Vantorix.Game;

/// <summary>Shows the prize of a match, and the code with which a friend can join the room.</summary>
public sealed class RoomCodeTag : Component
{
    /// <summary>Rooms with longer names have no code that players could read out.</summary>
    const int MaxCodeLength = 8;

    /// <summary>
    /// Vertical positions of the prize: with and without a code above it. The remaining time is shown below both.
    /// </summary>
    const float Below = -126;
    const float Above = 62;
    const float Line = 44;

    public GameObject panel = null!;
    public Text txtAbout = null!;
    public Text txtCode = null!;
    public Text txtPrize = null!;
    public Text txtLeft = null!;

    MatchTerms? shown;
    int shownLeft;

    static string Code =>
        MatchFlow.Current is { State.phase: MatchPhase.Gathering, Terms.code: { Length: <= MaxCodeLength } code }
        && RoomCodes.Read(code) != null
            ? code
            : "";

    protected override void Update()
    {
        string code = Code;
        panel.SetActive(code != "");
        txtPrize.Rect.AnchoredPosition = new(0, code != "" ? Below : Above);
        if (MatchFlow.Current?.Terms is { } terms && terms != shown)
        {
            shown = terms;
            txtPrize.Value = BetWinnings.TermsForPlayer(terms).bet == 0 ? "" : MatchOffer.PrizeText(terms);
        }
        txtLeft.Rect.AnchoredPosition = new(0, txtPrize.Value != "" ? Below - Line : Below);
        string about = MatchFlow.Current is { Terms.Form.Seats: > 2, Seats.Count: > 1 }
            ? "room_fills"
            : "room_code_about";
        if (txtAbout.Key != about)
            txtAbout.Key = about;
        if (txtCode.Value != code)
            txtCode.Value = code;
        int left = (int)Math.Ceiling(MatchFlow.Current?.Left ?? 0);
        if (left == shownLeft)
            return;
        shownLeft = left;
        txtLeft.Value = TimeSpan.FromSeconds(left).ToString("m\\:ss", CultureInfo.InvariantCulture);
    }

    public void ClickCopy()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Input.Clipboard = Code;
        ToastManager.instance.Show(Localize("room_copied"));
    }
}
