namespace Vantorix.Game;

/// <summary>Says in a match or a race that nobody hears this player. He must see it whatever flies there: only seconds are left to mend his line.</summary>
public sealed class NoLineSign : Component
{
    public GameObject sign = null!;

    protected override void Start() => Update();

    protected override void Update() => sign.SetActive(MatchFlow.Current is { HasNoLine: true } || SurvivalManager.Current is { HasNoLine: true });
}
