namespace Vantorix.Game;

/// <summary>
/// The upper half of the loadout for one kind of battle. It shows what the player can win, and knows what the battle
/// costs, what can be taken along and how it starts.
/// </summary>
public abstract class BattleLoadout : Component
{
    internal LoadoutPopup Popup = null!;

    public abstract int Energy { get; }

    /// <summary>Whether the battle costs more than energy.</summary>
    public virtual bool HasEntranceFee => false;

    /// <summary>The scene to which the player returns from here after another battle.</summary>
    public virtual string ExitScene => "Home";

    /// <summary>Whether the player can start with another ship than the first one.</summary>
    public virtual bool AllowsStartingShip => true;

    public virtual bool AllowsBoosters => true;

    /// <summary>
    /// Whether this continues a run. It already has its ship then, and each booster can be used only once in it.
    /// </summary>
    public virtual bool ContinuesRun => false;

    /// <summary>Whether to recommend a booster or a ship to a player who has just lost.</summary>
    public virtual bool RecommendsHelp => false;

    /// <summary>Whether enemies of the battle drop items of the weekly hunt.</summary>
    public virtual bool HasWeeklyHunt => WeeklyHunt.CanDropIn(BattleMode.Campaign);

    internal virtual bool AllowsBooster(LoadoutBooster booster) => true;

    /// <summary>Called when the loadout opens.</summary>
    public abstract void SetUp();

    /// <summary>Shows the rewards again, because a bonus may have changed.</summary>
    public virtual void RefreshRewards() { }

    /// <summary>Called when the player presses the start button and has enough energy.</summary>
    public abstract void Play();

    /// <summary>Saves the selected boosters for the next loadout of the same kind.</summary>
    public virtual void SaveBoosterSelection() => LoadoutBoosters.SaveSelection();

    /// <summary>
    /// Returns an action that opens the same loadout in another popup. This one no longer exists when it is called.
    /// </summary>
    public abstract Action<LoadoutPopup> ShowAgain { get; }
}
