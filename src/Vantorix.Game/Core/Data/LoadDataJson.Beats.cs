/*
 * Interpolates linearly between two neighbouring rows of a loaded beat table. The public methods
 * choose the rows and the progress between them, Between computes the rate, and Told rounds and
 * logs it.
 */
namespace Vantorix.Game;

// The share of players beaten, between the rows of the tables.
public partial class LoadDataJson
{
    const int UsualWaves = 10;

    /// <summary>The first levels are shorter.</summary>
    static readonly int[] WavesOfFirstLevels = [3, 5, 7, 9];

    public float GetPVPBeat(int pvpPoint)
    {
        // The search starts at row 1 so that a row before it exists. Points above the last row get
        // its rate.
        int next = listPVPBeat.FindIndex(1, row => row.pointStage >= pvpPoint);
        if (next < 0)
            return Told(listPVPBeat[^1].beatRate);
        PVPBeat from = listPVPBeat[next - 1], to = listPVPBeat[next];
        return Told(Between(from.beatRate, to.beatRate, pvpPoint - from.pointStage, to.pointStage - from.pointStage));
    }

    public float GetEndlessBeat(int stage, int wave) =>
        Told(Between(listEndlessBeat[stage - 1].beatRate, listEndlessBeat[stage].beatRate, wave, listEndlessBeat[stage].wave));

    public float GetCampaignBeat(int level, int difficult, int wave)
    {
        // Level 2 has 5 waves, so wave 2 between rates of 10 and 20 gives 10 + 10 * 2 / 5 = 14.
        int waves = level <= WavesOfFirstLevels.Length ? WavesOfFirstLevels[level - 1] : UsualWaves;
        return Told(Between(Column(listCampaignBeat[level - 1], difficult), Column(listCampaignBeat[level], difficult), Math.Min(wave, waves), waves));
    }

    static float Column(CampaignBeat row, int difficult) => difficult switch
    {
        0 => row.beatMedium,
        1 => row.beatHard,
        2 => row.beatCrazy,
        _ => 0,
    };

    /// <summary>
    /// Equal steps also cover a span of 0, where the division would give no number.
    /// </summary>
    static float Between(float from, float to, int steps, int of) => steps == of ? to : from + (to - from) * steps / of;

    static float Told(float rate)
    {
        rate = MGUtils.RoundToOneDecimalPlaces(rate);
        Log.Info("BEAT RATE:" + rate);
        return rate;
    }
}
