namespace Vantorix.Game;

/// <summary>What a win there may bring. The note stands in place of the amount, such as a chance.</summary>
readonly record struct Promise(Prize Prize, string Note = "", bool IsDaily = false);

/// <summary>A battle beside the campaign as the loadout asks about it. A mode shows the loadout with <c>UILoadout.Instance.Show(new …)</c>.</summary>
abstract class SideBattle(BattleMode mode)
{
    public BattleMode Mode => mode;

    public abstract string Title { get; }

    /// <summary>What it asks of the player, in a few words.</summary>
    public virtual string Line => "";

    /// <summary>Difficulties to choose from; none for most.</summary>
    public virtual LocalizationKey[] Steps => [];
    public int Step { get; set; }

    /// <summary>Before all are passed they come in their order.</summary>
    public virtual bool CanChooseStep => false;

    /// <summary>The player chooses three of his ships. Otherwise these fly.</summary>
    public virtual bool TakesFleet => false;
    public virtual Sprite[] Flyers => [];

    /// <summary>Not where drones are enough.</summary>
    public virtual bool TakesBoosters => true;

    /// <summary>Under which name the next loadout finds what came along; none where each begins with nothing chosen.</summary>
    public virtual string? Memory => "Hero";

    /// <summary>One that may come along there, and whether another ship may begin.</summary>
    public virtual bool Takes(LoadoutBooster booster) => true;
    public virtual bool TakesShip => false;

    public virtual int Energy => ItemManager.costEnergyCampaign;

    /// <summary>What it costs beside energy.</summary>
    public virtual Prize? Fee => null;

    public abstract IEnumerable<Promise> Pays { get; }

    /// <summary>Where somebody else has to agree first. <paramref name="go"/> flies.</summary>
    public virtual void Enter(Action go) => go();

    /// <summary>Once it is paid for: the battle reads from here what is flown.</summary>
    public abstract void Choose();
}
