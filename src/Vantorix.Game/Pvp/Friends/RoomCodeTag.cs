using System.Globalization;

namespace Vantorix.Game;

/// <summary>Shows the prize of a match, and the code with which a friend can join the room.</summary>
public sealed class RoomCodeTag : Component
{
    /// <summary>Rooms with longer names have no code that players could read out.</summary>
    const int MaxCodeLength = 8;

    /// <summary>
    /// Vertical position of the first line below the code: the prize, or the remaining time if there is no prize.
    /// </summary>
    const float YBelowCode = -126;

    /// <summary>Vertical position of the prize if there is no code.</summary>
    const float PrizeYWithoutCode = 62;

    const float LineHeight = 44;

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
        bool hasCode = code != "";
        panel.SetActive(hasCode);
        txtPrize.Rect.AnchoredPosition = new(0, hasCode ? YBelowCode : PrizeYWithoutCode);
        if (MatchFlow.Current?.Terms is { } terms && terms != shown)
        {
            shown = terms;
            bool hasBet = BetWinnings.TermsForPlayer(terms).bet != 0;
            txtPrize.Value = hasBet ? MatchOffer.PrizeText(terms) : "";
        }
        txtLeft.Rect.AnchoredPosition = new(0, txtPrize.Value != "" ? YBelowCode - LineHeight : YBelowCode);
        bool isFilling = MatchFlow.Current is { Terms.Form.Seats: > 2, Seats.Count: > 1 };
        string about = isFilling ? "room_fills" : "room_code_about";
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
        SoundManager.PlayClick();
        Input.Clipboard = Code;
        ToastManager.instance.Show(Localize("room_copied"));
    }
}
