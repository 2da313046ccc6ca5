namespace Vantorix.Game;

/// <summary>The lives of the ship in endless modes.</summary>
public sealed class EndlessLives(BattleManager battle)
{
    public int Remaining;

    /// <summary>The icons that show the lives.</summary>
    public LivesRow? Row;

    public void Show() => Row?.ShowLives(Remaining);

    public void ShowAndSave()
    {
        Show();
        Save();
    }

    /// <summary>Saves the lives of an endless run, and whether ship 10 has used its second life.</summary>
    internal void Save()
    {
        // Tournaments and matches have lives too, and must not overwrite those of a saved endless run.
        if (!battle.Mode.CanResumeLater)
            return;
        SavedEndlessRun.Lives = Remaining;
        SavedEndlessRun.ReviveOfferCount = battle.Revives.OffersMade;
        SavedEndlessRun.HasUsedSecondLife = PlayerShip.Instance.Ship10Guard is { IsSecondLife: true };
    }
}
