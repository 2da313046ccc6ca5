namespace Vantorix.Game;

/// <summary>Listens to the back key for the whole run.</summary>
[Priority(-100)]
public class BackKey : Component
{
    protected override void Update()
    {
        if (Input.BackReleased)
            EventBackButton.Instance.HandlerClick();
    }
}
