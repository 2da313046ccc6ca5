namespace Vantorix.Game;

// Temporary damage boosts. Only the strongest applies. A weaker one takes effect when the stronger one has ended.
public sealed partial class UniverseXShipStats
{
    /// <summary>Strongest first. The weaker ones last longer.</summary>
    readonly List<(float Percent, double EndTime)> boosters = [];

    /// <summary>The boost that is part of the damage bonus at the moment.</summary>
    float strongestBoostPercent;
    FollowingEffect? boosterEffect;

    public void AddBooster(UniverseXTypes.UniverseXBooster booster, float seconds, float percent)
    {
        Screen?.Animations.ShowBonus(booster, true);
        double endTime = Time.Now + seconds;
        // A stronger boost replaces the weaker ones, and lasts at least as long as they would have.
        foreach ((float otherPercent, double otherEndTime) in boosters)
        {
            if (otherPercent <= percent)
                endTime = Math.Max(endTime, otherEndTime);
        }
        boosters.RemoveAll(other => other.Percent <= percent);
        boosters.Add((percent, endTime));
        ApplyStrongestBooster();
        if (boosterEffect != null || !PlayerShip.HasInstance)
            return;
        boosterEffect = Pools.Spawn<FollowingEffect>(
            "UniverseX/Effects/AttackBuff",
            PlayerShip.Instance.Transform.Position
        );
        boosterEffect.Target = PlayerShip.Instance.Transform;
    }

    void ApplyStrongestBooster()
    {
        float newPercent = boosters.Count > 0 ? boosters[0].Percent : 0;
        RunDamageBonusPercent += newPercent - strongestBoostPercent;
        strongestBoostPercent = newPercent;
    }

    public void EndBoosters(UniverseXTypes.UniverseXBooster booster)
    {
        if (strongestBoostPercent == 0)
            return;
        boosters.Clear();
        ApplyStrongestBooster();
        if (boosterEffect.Exists())
            boosterEffect.Detach();
        boosterEffect = null;
        Screen?.Animations.ShowBonus(booster, false);
    }

    protected override void Update()
    {
        if (strongestBoostPercent == 0 || Time.Now < boosters[0].EndTime)
            return;
        boosters.RemoveAll(static booster => Time.Now >= booster.EndTime);
        if (boosters.Count > 0)
            ApplyStrongestBooster();
        else
            EndBoosters(UniverseXTypes.UniverseXBooster.Attack);
    }
}
