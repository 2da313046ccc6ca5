/*
 * Shows a timed ice block as a child of the ship. CreateAround builds it inactive, StartMelting
 * sets the timer and activates it, and Update shrinks and fades it until it hides itself, ready to
 * be started again.
 */
namespace Vantorix.Game;

/// <summary>A block of ice around a ship whose guns are frozen. It melts as the remaining time runs out.</summary>
public sealed class MeltingIce : Component
{
    const float FullScale = 1.35f;
    const float EndScale = 0.7f;

    SpriteRenderer picture = null!;
    float totalSeconds;
    float secondsLeft;

    public static MeltingIce CreateAround(GameObject ship)
    {
        GameObject block = new("Ice", active: false, ship.Transform);
        MeltingIce ice = block.Add<MeltingIce>();
        ice.picture = block.Add<SpriteRenderer>();
        ice.picture.Sprite = Sprite.Load("effects/ice-2");
        ice.picture.SortingLayer = "Effects";
        return ice;
    }

    public void StartMelting(float seconds)
    {
        totalSeconds = secondsLeft = seconds;
        GameObject.SetActive(true);
        // Sets size and opacity right away, so the look left by an earlier melt does not show.
        Update();
    }

    protected override void Update()
    {
        secondsLeft -= Time.Delta;
        float fraction = Math.Clamp(secondsLeft / totalSeconds, 0, 1);
        // Halfway through, the scale is 0.7 + 0.65 * 0.5 = 1.025 and the opacity 0.675.
        Transform.LocalScale = new Vector2(EndScale + (FullScale - EndScale) * fraction);
        picture.Color = Color.White.WithAlpha(0.35f + 0.65f * fraction);
        if (secondsLeft <= 0)
            GameObject.SetActive(false);
    }
}
