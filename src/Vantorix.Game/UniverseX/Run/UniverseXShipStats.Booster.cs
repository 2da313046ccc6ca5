namespace Vantorix.Game;

// Temporary damage boosts, of which only the strongest applies. A stronger one replaces weaker ones and keeps the
// latest end. A weaker one takes effect once the stronger has ended.
public sealed partial class UniverseXShipStats
{
    /// <summary>Strongest first.</summary>
    readonly List<(float Value, double Ends)> boosters = [];
    float strongestBoostPercent;
    FollowingEffect? boosterEffect;

    public void AddBooster(UniverseXTypes.UniverseXBooster booster, float time, float value)
    {
        Screen?.ShowBooster?.Invoke(booster, true);
        double ends = boosters
            .Where(other => other.Value <= value)
            .Select(static other => other.Ends)
            .Append(Time.Now + time)
            .Max();
        boosters.RemoveAll(other => other.Value <= value);
        boosters.Add((value, ends));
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
        float strongest = boosters.Count > 0 ? boosters[0].Value : 0;
        RunDamageBonus += strongest - strongestBoostPercent;
        strongestBoostPercent = strongest;
    }

    public void EndBoosters(UniverseXTypes.UniverseXBooster booster)
    {
        if (strongestBoostPercent == 0)
            return;
        boosters.Clear();
        ApplyStrongestBooster();
        if (boosterEffect.IsAlive())
            boosterEffect.Detach();
        boosterEffect = null;
        Screen?.ShowBooster?.Invoke(booster, false);
    }

    protected override void Update()
    {
        if (strongestBoostPercent == 0 || Time.Now < boosters[0].Ends)
            return;
        boosters.RemoveAll(static booster => Time.Now >= booster.Ends);
        if (boosters.Count > 0)
            ApplyStrongestBooster();
        else
            EndBoosters(UniverseXTypes.UniverseXBooster.Attack);
    }
}
