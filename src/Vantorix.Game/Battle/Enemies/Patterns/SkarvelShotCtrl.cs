namespace Vantorix.Game;

/// <summary>Fires a list of shots in a rhythm.</summary>
public partial class SkarvelShotCtrl : SkarvelComponent
{
    [Unbuilt("bullet patterns")]
    public void StartShotRoutine() { }

    [Unbuilt("bullet patterns")]
    public void StopShotRoutine() { }
}
