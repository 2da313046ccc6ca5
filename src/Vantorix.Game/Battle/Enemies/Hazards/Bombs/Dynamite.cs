namespace Vantorix.Game;

/// <summary>
/// A stick of dynamite, which an enemy throws to a random place. It explodes there almost at once, and nothing can set
/// it off before.
/// </summary>
public sealed class Dynamite : EnemyBomb
{
    public new const string Template = "Dynamite";

    const float FlightSpeed = 5.5f;

    /// <summary>Speed of the countdown after the landing, as a multiple of that of other bombs.</summary>
    const float CountdownSpeed = 6;

    public GameObject? ThrowEffect;

    public void Throw()
    {
        Prepare(shouldLeaveDangerZone: false);
        ThrowEffect?.SetActive(true);
        Vector2 target = new(GameRandom.Range(-3.2f, 3.2f), GameRandom.Range(-6.2f, -1f));
        Transform.TweenPosition(target, FlightSpeed).TreatDurationAsSpeed().OnComplete(Land);
    }

    void Land()
    {
        Arm();
        if (Animator.Exists())
            Animator.Speed = CountdownSpeed;
        ThrowEffect?.SetActive(false);
    }

    /// <summary>Does nothing, because dynamite does not fall.</summary>
    protected override void Update() { }

    /// <summary>Does nothing, because no touch sets dynamite off.</summary>
    protected override void OnContactBegin(Contact contact) { }
}
