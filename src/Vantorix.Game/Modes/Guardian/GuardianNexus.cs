namespace Vantorix.Game;

/// <summary>What reaches it is burnt, and costs it a point.</summary>
public sealed class GuardianNexus : Component
{
    const int Burn = 1000;

    public SpriteRenderer picture = null!;

    protected override void Update() => picture.Effects.Flash = Math.Max(0, picture.Effects.Flash - 3 * Time.Delta);

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag != "Ebull" || contact.Object.Get<Enemy>() is not { } enemy)
            return;
        (picture.Effects.Flash, picture.Effects.FlashColor) = (1, Color.Hex("#FF5A4A"));
        enemy.TakeDame(Burn);
        GuardianStageManager.Instance?.NexusTakeDamage(1);
    }
}
