using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// While players gather for a match, shows the code with which friends can join, the prize and the remaining time.
/// </summary>
public sealed class RoomCodePanel : Component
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

    public GameObject CodePanel = null!;
    public Text InstructionText = null!;
    public Text CodeText = null!;
    public Text PrizeText = null!;
    public Text TimeLeftText = null!;

    MatchTerms? shownTerms;
    int shownSecondsLeft;

    /// <summary>The code of the room, as long as players can join. Empty if there is none.</summary>
    static string Code =>
        MatchFlow.Current is { State.Phase: MatchPhase.Gathering, Terms.RoomCode: { Length: <= MaxCodeLength } code }
        && RoomCodes.Normalise(code) != null
            ? code
            : "";

    protected override void Update()
    {
        ShowCode();
        ShowPrize();
        ShowTimeLeft();
    }

    void ShowCode()
    {
        string code = Code;
        CodePanel.SetActive(code != "");
        if (CodeText.Value != code)
            CodeText.Value = code;
        bool isFilling = MatchFlow.Current is { Terms.Format.PlayerCount: > 2, Players.Seats.Count: > 1 };
        string instructionKey = isFilling ? "match_room_fills" : "match_room_code_about";
        if (InstructionText.Key != instructionKey)
            InstructionText.Key = instructionKey;
    }

    void ShowPrize()
    {
        PrizeText.Rect.AnchoredPosition = new(0, CodePanel.IsActiveSelf ? YBelowCode : PrizeYWithoutCode);
        if (MatchFlow.Current?.Terms is not { } terms || terms == shownTerms)
            return;
        shownTerms = terms;
        bool hasStake = StakeWinnings.GetTermsForPlayer(terms).Stake != 0;
        PrizeText.Value = hasStake ? MatchOffer.GetPrizeText(terms) : "";
    }

    /// <summary>Shows the remaining time, below the prize if there is one.</summary>
    void ShowTimeLeft()
    {
        TimeLeftText.Rect.AnchoredPosition = new(0, PrizeText.Value != "" ? YBelowCode - LineHeight : YBelowCode);
        int secondsLeft = (int)Math.Ceiling(MatchFlow.Current?.SecondsLeft ?? 0);
        if (secondsLeft == shownSecondsLeft)
            return;
        shownSecondsLeft = secondsLeft;
        TimeLeftText.Value = TimeSpan.FromSeconds(secondsLeft).ToString("m\\:ss", CultureInfo.InvariantCulture);
    }

    public void ClickCopy()
    {
        SoundManager.PlayClick();
        Input.Clipboard = Code;
        ToastManager.Instance.Show(Localize("match_room_copied"));
    }
}
