namespace Vantorix.Game;

// Spawns the formations of a wave one after another, so that there are always enough enemies but never too many.
public partial class SpawnEnemy
{
    /// <summary>Whether each formation sways gently instead of standing still.</summary>
    public bool sways;

    /// <summary>The axes on which each formation moves as a whole instead of swaying: "x", "y" or "xy".</summary>
    public string sweeps = "";

    WaveSway[] formations = [];
    int called;
    float sinceCall;

    public override bool IsEnding => startCheckEnd && toCome == 0;

    /// <summary>With a special enemy in the wave, fewer light enemies are sent.</summary>
    public override int Fewest => !startCheckEnd ? FewestBefore : data.Guest != null ? Math.Min(4, base.Fewest) : base.Fewest;

    void PrepareFormations()
    {
        formations = [.. Enumerable.Range(0, data.Flights.Select(static flight => flight.formation).DefaultIfEmpty().Max() + 1).Select(MakeFormation)];
        (called, sinceCall) = (isAside ? formations.Length : 1, 0);
    }

    WaveSway MakeFormation(int number)
    {
        WaveSway formation = new GameObject("Formation", parent: Transform).Add<WaveSway>();
        formation.ToCome = data.Flights.Count(flight => flight.formation == number);
        formation.Enabled = sways && sweeps == "";
        if (sweeps != "")
        {
            MoveWave sweep = formation.GameObject.Add<MoveWave>();
            (sweep.moveX, sweep.moveY) = (sweeps.Contains('x'), sweeps.Contains('y'));
        }
        return formation;
    }

    bool IsCalled(int formation) => formation < called;

    Transform PlaceOf(int formation) => formations[formation].Transform;

    /// <summary>Calls the next formation when few enemies are left, or when the player takes too long.</summary>
    void CallFormations()
    {
        if (!startCheckEnd || called >= formations.Length || GameManager.state != GameManager.State.Playing)
            return;
        sinceCall += Time.Delta;
        bool isThin = formations[called - 1].ToCome <= 0 && WaveCount.Count - 1 <= data.Few;
        if (isThin || sinceCall >= data.Patience)
            (called, sinceCall) = (called + 1, 0);
    }
}
