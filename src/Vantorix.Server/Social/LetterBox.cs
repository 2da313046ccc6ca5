namespace Vantorix.Server;

/// <summary>
/// What was written to a player, and what he himself wrote on one of his devices, until each of them has it. A device
/// that stays away for a month is not waited for.
/// </summary>
public sealed class LetterBox
{
    const int Most = 50, MostOfOneSender = 10, MostDevices = 5, LongestAbsence = 30;

    public sealed class Kept
    {
        public ChatReceipt letter = null!;
        public List<string> due = [];

        /// <summary>One of his devices has it, so nothing is lost if it makes room.</summary>
        public bool isHeard;

        /// <summary>And the player has read it there.</summary>
        public bool isRead;
    }

    public List<Kept> letters = [];

    /// <summary>With the day on which each was here last.</summary>
    public Dictionary<string, int> devices = [];

    /// <summary>How many a blocked player has written since the reader was here: his are refused from the same one on as anybody's.</summary>
    public Dictionary<string, int> unseen = [];

    int Unheard(string sender = "") => letters.Count(kept => !kept.isHeard && (sender == "" || kept.letter.fK == sender));

    /// <summary>Strangers fill half of it at most, however many names they take: those whom he follows still get through.</summary>
    public bool HasRoomFor(string sender, bool isFollowed) => Unheard() < (isFollowed ? Most : Most / 2) && Unheard(sender) + unseen.GetValueOrDefault(sender) < MostOfOneSender;

    /// <summary>Returns it with the time by which games name it.</summary>
    /// <param name="writtenOn">For his own words: the device that has them already.</param>
    public ChatReceipt Add(ChatReceipt letter, string? writtenOn = null)
    {
        while (letters.Exists(kept => kept.letter.ti == letter.ti))
            letter = letter with { ti = letter.ti + 1 };
        letters.Add(new() { letter = letter, due = [.. devices.Keys.Where(device => device != writtenOn)], isHeard = writtenOn != null });
        letters.RemoveAll(static kept => kept is { isHeard: true, due.Count: 0 });
        // What nobody has heard makes room for nothing.
        if (letters.Count > Most && letters.FindIndex(static kept => kept.isHeard) is >= 0 and var heard)
            letters.RemoveAt(heard);
        return letter;
    }

    /// <summary>What this device has not heard yet.</summary>
    public IEnumerable<Kept> Enter(string device, int today)
    {
        unseen.Clear();
        if (!devices.ContainsKey(device))
            letters.FindAll(static kept => !kept.isHeard).ForEach(kept => kept.due.Add(device));
        devices[device] = today;
        foreach (string gone in devices.OrderByDescending(static known => known.Value).Where((known, place) => place >= MostDevices || today - known.Value > LongestAbsence).Select(static known => known.Key).ToArray())
        {
            devices.Remove(gone);
            letters.ForEach(kept => kept.due.Remove(gone));
        }
        letters.RemoveAll(static kept => kept is { isHeard: true, due.Count: 0 });
        return letters.Where(kept => kept.due.Contains(device));
    }

    /// <summary>False for what is not here any more.</summary>
    public bool Has(string device, string with, string time)
    {
        if (letters.Find(kept => kept.letter.fK == with && kept.letter.ti.ToString(System.Globalization.CultureInfo.InvariantCulture) == time) is not { } told || !told.due.Remove(device))
            return false;
        told.isHeard = true;
        if (told.due.Count == 0)
            letters.Remove(told);
        return true;
    }
}
