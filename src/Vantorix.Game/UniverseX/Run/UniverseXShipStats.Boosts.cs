namespace Vantorix.Game;

// Boosts: the ship deals more damage for some seconds. If it has several, only the strongest applies. A weaker one
// takes effect when the stronger one has ended.
public sealed partial class UniverseXShipStats
{
    /// <summary>The boosts that have not ended, the strongest first.</summary>
    readonly List<(float Percent, double EndTime)> boosts = [];

    /// <summary>The boost that is part of the damage bonus at the moment.</summary>
    float strongestBoostPercent;
    FollowingEffect? boostEffect;

    public void BoostDamage(float seconds, float percent)
    {
        Screen?.Animations.ShowDamageBoost();
        AddBoost(percent, Time.Now + seconds);
        ApplyStrongestBoost();
        if (boostEffect != null || !PlayerShip.HasInstance)
            return;
        boostEffect = Pools.Spawn<FollowingEffect>(
            "UniverseX/Effects/AttackBuff",
            PlayerShip.Instance.Transform.Position
        );
        boostEffect.Target = PlayerShip.Instance.Transform;
    }

    /// <summary>
    /// Adds a boost in place of all that are weaker. It lasts at least as long as they would have. Only stronger ones
    /// remain before it, so the list stays sorted.
    /// </summary>
    void AddBoost(float percent, double endTime)
    {
        foreach ((float otherPercent, double otherEndTime) in boosts)
        {
            if (otherPercent <= percent)
                endTime = Math.Max(endTime, otherEndTime);
        }
        boosts.RemoveAll(other => other.Percent <= percent);
        boosts.Add((percent, endTime));
    }

    void ApplyStrongestBoost()
    {
        float newPercent = boosts.Count > 0 ? boosts[0].Percent : 0;
        RunDamageBonusPercent += newPercent - strongestBoostPercent;
        strongestBoostPercent = newPercent;
    }

    void EndAllBoosts()
    {
        if (strongestBoostPercent == 0)
            return;
        boosts.Clear();
        ApplyStrongestBoost();
        if (boostEffect.Exists())
            boostEffect.Detach();
        boostEffect = null;
        Screen?.Animations.HideDamageBoost();
    }

    protected override void Update()
    {
        if (strongestBoostPercent == 0 || Time.Now < boosts[0].EndTime)
            return;
        boosts.RemoveAll(static boost => Time.Now >= boost.EndTime);
        if (boosts.Count > 0)
            ApplyStrongestBoost();
        else
            EndAllBoosts();
    }
}
