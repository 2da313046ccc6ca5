using System.Globalization;

namespace Vantorix.Game;

/// <summary>What the players in this room fly for, and the code by which a friend finds it: to be read out, or copied.</summary>
public sealed class RoomCodeTag : Component
{
    /// <summary>Other rooms have names that nobody can read out.</summary>
    const int Longest = 8;

    /// <summary>Where the prize stands beside the code, and alone.</summary>
    const float Below = -128, Above = 62;

    public GameObject panel = null!;
    public Text txtCode = null!, txtPrize = null!, txtLeft = null!;

    MatchTerms? shown;
    int shownLeft;

    static string Code => MatchFlow.Current is { State.phase: MatchPhase.Gathering, Terms.code: { Length: <= Longest } code } && RoomCodes.Read(code) != null ? code : "";

    protected override void Update()
    {
        string code = Code;
        panel.SetActive(code != "");
        txtPrize.Rect.AnchoredPosition = new(0, code != "" ? Below : Above);
        if (MatchFlow.Current?.Terms is { } terms && terms != shown)
        {
            shown = terms;
            txtPrize.Value = terms.bet == 0 ? "" : MatchOffer.PrizeText(terms);
        }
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
        ToastManager.instance.Show(Say("room_copied"));
    }
}
