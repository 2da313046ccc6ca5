namespace Vantorix.Game;

/// <summary>
/// Shows the result of a season that has ended. The server sends it when the match hub opens. It then opens by itself,
/// as soon as nothing else is on the screen, but only once in each visit.
/// </summary>
static class SeasonResultNotice
{
    /// <summary>The result that the server has sent and that the player has not seen yet.</summary>
    static (int Season, int Points)? newResult;

    /// <summary>
    /// The result that the player has seen last. Until the next season starts, the player can open it again and claim
    /// its rewards.
    /// </summary>
    static (int Season, int Points)? seenResult;

    /// <summary>Whether the player has seen a result since the last request, so that it does not open again.</summary>
    static bool hasSeenResult;

    static SeasonResultNotice() =>
        World.OnReset(static () =>
        {
            newResult = null;
            seenResult = null;
            hasSeenResult = false;
        });

    /// <summary>
    /// Asks the server for the season. The earlier answer is dropped, because its rewards may have been claimed in the
    /// meantime.
    /// </summary>
    public static void Request()
    {
        newResult = null;
        hasSeenResult = false;
        // The player may open the result while the answer is on its way. It need not open again then.
        MatchSeasons.RequestUpdate(static (season, points) => newResult = hasSeenResult ? null : (season, points));
    }

    /// <summary>Handles a season that ends while the match hub is open.</summary>
    public static void RequestIfSeasonIsOver()
    {
        bool isOver = MatchSeasons.CurrentSeason > 0 && !MatchSeasons.IsRunning;
        if (isOver && newResult == null && !hasSeenResult)
            Request();
    }

    public static void ShowIfScreenIsFree()
    {
        if (newResult is { } result && PopupManager.IsScreenFree && Input.IsIdle)
            Show(result);
    }

    /// <summary>Opens the result of a season that has just ended, or else the page of the current one.</summary>
    public static void OpenResultOrSeason()
    {
        if (
            !MatchSeasons.IsRunning
            && (newResult ?? seenResult) is { } result
            && result.Season == MatchSeasons.CurrentSeason
        )
            Show(result);
        else
            MatchSeasonPopup.Instance.Show();
    }

    static void Show((int Season, int Points) result)
    {
        newResult = null;
        seenResult = result;
        hasSeenResult = true;
        MatchSeasonResultPopup.Instance.Show(result.Season, result.Points);
    }
}
