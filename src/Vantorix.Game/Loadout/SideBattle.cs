namespace Vantorix.Game;

/// <summary>A possible reward of a win. The note, such as a chance, replaces the amount.</summary>
readonly record struct PossibleReward(Prize Prize, string Note = "", bool IsDaily = false);

/// <summary>
/// A battle outside the campaign, as the loadout shows it. A mode opens the loadout with
/// <c>LoadoutPopup.Instance.Show(new …)</c>.
/// </summary>
abstract class SideBattle(BattleMode mode)
{
    public BattleMode Mode => mode;

    public abstract string Title { get; }

    /// <summary>A short description of what the player has to do.</summary>
    public virtual string Description => "";

    public virtual bool HasDifficulties => false;
    public int SelectedDifficulty { get; set; } = Difficulties.Normal;

    /// <summary>Whether the player can choose the difficulty, instead of passing one after the other.</summary>
    public virtual bool CanChooseDifficulty => false;

    /// <summary>Whether the player chooses three ships.</summary>
    public virtual bool NeedsFleet => false;

    /// <summary>The ships that take part, if the player does not choose them.</summary>
    public virtual Sprite[] ShipPictures => [];

    /// <summary>Whether boosters can be taken along. They cannot where only drones fight.</summary>
    public virtual bool AllowsBoosters => true;

    /// <summary>
    /// The name under which the selection of boosters is saved for the next loadout. Null if it is not saved.
    /// </summary>
    public virtual string? SelectionKey => "Hero";

    public virtual bool AllowsBooster(LoadoutBooster booster) => true;

    /// <summary>Whether the player can start with another ship than the first one.</summary>
    public virtual bool AllowsStartingShip => false;

    public virtual int Energy => PlayerEnergy.CampaignCost;

    /// <summary>The entrance fee, in addition to energy.</summary>
    public virtual Prize? EntranceFee => null;

    public abstract IEnumerable<PossibleReward> PossibleRewards { get; }

    /// <summary>
    /// Calls <paramref name="startBattle"/> to start the battle. Modes override this if the server has to agree first.
    /// </summary>
    public virtual void Enter(Action startBattle) => startBattle();

    /// <summary>Sets up the battle once it is paid for.</summary>
    public abstract void SetUpBattle();
}
