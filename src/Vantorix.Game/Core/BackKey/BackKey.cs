namespace Vantorix.Game;

/// <summary>Listens to the back key for the whole run.</summary>
[Priority(-100)]
public class BackKey : Component
{
    /// <summary>Closes what lies open, and never leaves or quits.</summary>
    const int OnlyPopups = 16;

    /// <summary>A question asked on the way would lie over whatever comes next, and who leaves what he has not seen meant what stood there before.</summary>
    internal static bool IsOnTheWay => WaitScene.isLoading || WaitScene.IsDark || GameObject.FindFirst<LoadingController>() != null || GameObject.FindFirst<FirstScene>() != null;

    protected override void Update()
    {
        if (!Input.BackReleased || IsOnTheWay)
            return;
        if (!EventBackButton.instanceExists)
            EventBackButton.Instance.type = OnlyPopups;
        EventBackButton.Instance.HandlerClick();
    }
}
