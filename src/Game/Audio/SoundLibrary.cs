/*
 * Turns a table of jobs into audio clips and hands them out by id. Initialize renders the samples
 * on several threads, makes the clips in a plain loop on the calling thread, lets SampleBank work
 * on them, redoes the distant variants of replaced sounds and only then publishes the three
 * arrays. The lookups read nothing but those arrays, so before Initialize and after Clear they
 * return null, or a count of 0.
 */
using System.Collections.Concurrent;
using System.Diagnostics;

namespace Drovnik;

/// <summary>Renders every sound of the game once, at the start, and serves the clips by sound and take.</summary>
public static partial class SoundLibrary
{
    /// <summary>One channel at this many samples a second.</summary>
    public const int SampleRate = 32000;

    /// <summary>
    /// In samples: 147200 / 32000 is 4.6 s. A longer recording has its distant variant cut to this.
    /// </summary>
    private const int LongestDistant = 147200;
    /// <summary>
    /// Has to be negative, because a tail of 0 s still asks for a distant variant.
    /// </summary>
    private const float NoDistant = -1f;

    /// <summary>A rendered sound.</summary>
    public readonly record struct Pcm(string Name, float[] Data, int Samples);

    /// <param name="Recipe">From the number of the take to its samples.</param>
    /// <param name="DistantTail">Seconds that the muffled variant rings on; below 0 there is none.</param>
    private readonly record struct Job(SoundId Id, int Take, Func<int, Pcm> Recipe, float DistantTail)
    {
        /// <summary>
        /// Only take 0 qualifies, as a sound has a single distant slot.
        /// </summary>
        public bool HasDistant => Take == 0 && DistantTail >= 0f;
        public int DistantSeed => (int)Id * 53 + 977;
    }

    /// <summary>
    /// Doubles as the sign that the library is built, so Initialize assigns it last, after the
    /// other two.
    /// </summary>
    private static AudioClip?[]? _clips;
    /// <summary>
    /// An entry is null for a sound with a single take; GetVariant then falls back to the clip in
    /// _clips.
    /// </summary>
    private static AudioClip[]?[] _takes = [];
    private static AudioClip?[] _distant = [];

    public static bool Ready => _clips != null;

    /// <summary>What <see cref="Initialize"/> took.</summary>
    public static float BuildMilliseconds { get; private set; }

    /// <summary>Returns when every clip exists; a second call does nothing.</summary>
    public static void Initialize()
    {
        if (Ready)
            return;
        long start = Stopwatch.GetTimestamp();
        List<Job> jobs = Jobs();
        Pcm[] near = new Pcm[jobs.Count], far = new Pcm[jobs.Count];
        Render(jobs, near, far);

        int count = (int)SoundId.Count;
        AudioClip?[] clips = new AudioClip?[count], distant = new AudioClip?[count];
        AudioClip[]?[] takes = new AudioClip[]?[count];
        for (int i = 0; i < jobs.Count; i++)
        {
            Job job = jobs[i];
            AudioClip clip = ToClip(near[i]);
            if (job.Take == 0)
                clips[(int)job.Id] = clip;
            int takeCount = CountTakes(jobs, job.Id);
            // The first take creates the array and the others fill it by number. Take 0 therefore
            // sits both here and in clips.
            if (takeCount > 1)
                (takes[(int)job.Id] ??= new AudioClip[takeCount])[job.Take] = clip;
            // Jobs without a distant variant left their slot at its default, where Data is null.
            if (far[i].Data != null)
                distant[(int)job.Id] = ToClip(far[i]);
        }
        // Has to run before MuffleRecordings, which asks SampleBank what was replaced and reads
        // the clip now in place.
        SampleBank.Apply(clips, takes);
        MuffleRecordings(jobs, clips, distant);

        (_takes, _distant, _clips) = (takes, distant, clips);
        BuildMilliseconds = (float)Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Forgets everything; the next <see cref="Initialize"/> renders anew.</summary>
    public static void Clear() => (_clips, _takes, _distant) = (null, [], []);

    /// <summary>The first take; null before the library is built, and for sounds that only a recording could give.</summary>
    public static AudioClip? Get(SoundId id) => _clips?[Index(id)];

    /// <summary>Any number picks a take: it wraps around.</summary>
    public static AudioClip? GetVariant(SoundId id, int pick)
    {
        if (!Ready)
            return null;
        // The second remainder makes negative picks valid: with 3 takes, -1 gives -1, then 2, then
        // take 2.
        return _takes[Index(id)] is { } takes ? takes[(pick % takes.Length + takes.Length) % takes.Length] : Get(id);
    }

    public static int VariantCount(SoundId id) => Ready ? _takes[Index(id)]?.Length ?? 1 : 0;

    /// <summary>How the sound is heard from far away; combat sounds only.</summary>
    public static AudioClip? GetDistant(SoundId id) => Ready ? _distant[Index(id)] : null;

    /// <summary>
    /// An id out of range gets the first or last slot instead of an exception.
    /// </summary>
    private static int Index(SoundId id) => Math.Clamp((int)id, 0, (int)SoundId.Count - 1);

    private static int CountTakes(List<Job> jobs, SoundId id) => jobs.Count(job => job.Id == id);

    private static AudioClip ToClip(Pcm pcm) => new("Dvk_" + pcm.Name, pcm.Data, 1, SampleRate);

    /// <summary>Each job writes its own slots only. They are handed out one by one, the longest sounds first.</summary>
    private static void Render(List<Job> jobs, Pcm[] near, Pcm[] far)
    {
        SoundId[] longest = [SoundId.BuildingDown, SoundId.JetPass, SoundId.TitleImpact, SoundId.Wind, SoundId.Explosion, SoundId.Artillery];
        // IndexOf gives -1 for sounds not listed, which as uint is the largest value, so they sort
        // behind the listed ones.
        IEnumerable<int> order = Enumerable.Range(0, jobs.Count).OrderBy(i => (uint)Array.IndexOf(longest, jobs[i].Id));
        Parallel.ForEach(Partitioner.Create(order, EnumerablePartitionerOptions.NoBuffering), i =>
        {
            Job job = jobs[i];
            near[i] = job.Recipe(job.Take);
            if (job.HasDistant)
                far[i] = Distant(near[i], job.Id, job.DistantTail, job.DistantSeed, 1f);
        });
    }

    /// <summary>Recordings bring their own colour: their distant variants are muffled more.</summary>
    private static void MuffleRecordings(List<Job> jobs, AudioClip?[] clips, AudioClip?[] distant)
    {
        foreach (Job job in jobs)
        {
            if (!job.HasDistant || !SampleBank.Replaced(job.Id) || clips[(int)job.Id] is not { } clip)
                continue;
            Pcm recorded = new(clip.Name, clip.Samples, clip.Frames);
            // Replaces the variant rendered earlier. The scale of 0.3 lowers the cutoffs from 700
            // and 900 Hz to 210 and 270.
            distant[(int)job.Id] = ToClip(Distant(recorded, job.Id, job.DistantTail, job.DistantSeed, 0.3f));
        }
    }

    /// <summary>
    /// Two low-passes in a row cut the treble more steeply than one. The result goes into a new
    /// array, because the near sound still needs its own samples.
    /// </summary>
    private static Pcm Distant(Pcm near, SoundId id, float tailSeconds, int seed, float cutoffScale)
    {
        int length = Math.Min(near.Samples + Numbers.Round(tailSeconds * SampleRate), LongestDistant);
        float[] data = new float[length];
        Svf first = default, second = default;
        for (int i = 0; i < length; i++)
        {
            // Past the end of the near sound zeros are fed in, so that filters and echo ring out
            // over the tail.
            first.Process(i < near.Samples ? near.Data[i] : 0f, 700f * cutoffScale, 0.75f);
            second.Process(first.Low, 900f * cutoffScale, 0.7f);
            data[i] = second.Low;
        }
        Reverb(data, length, 1.1f, 1f, seed);
        Limit(data, length, 1.25f);
        return Finish(id + "Far", data, length);
    }

    private static List<Job> Jobs()
    {
        // The table below makes 52 jobs, so the list does not have to grow.
        List<Job> jobs = new(64);
        void Add(SoundId id, int takes, Func<int, Pcm> recipe, float distantTail = NoDistant)
        {
            for (int take = 0; take < takes; take++)
                jobs.Add(new Job(id, take, recipe, distantTail));
        }

        // The take number v goes into the seed, which is what makes takes differ: take 2 here gets
        // 97 * 2 + 7411 = 7605. Recipes with a single take ignore it.
        Add(SoundId.CannonHeavy, 3, v => Cannon("CannonHeavy", 1.35f, 0.9f, 1f, 46f, 97 * v + 7411, 0.55f), 0.7f);
        Add(SoundId.CannonLight, 3, v => Autocannon(89 * v + 1223), 0.5f);
        Add(SoundId.Artillery, 3, v => Cannon("Artillery", 2.1f, 1.25f, 0.8f, 34f, 83 * v + 9007, 0.85f), 0.6f);
        Add(SoundId.Rifle, 3, v => Rifle("Rifle", 71 * v + 3301, burst: false), 0.4f);
        Add(SoundId.MachineGun, 3, v => Rifle("MachineGun", 67 * v + 5501, burst: true), 0.4f);
        Add(SoundId.Impact, 3, v => Impact(131 * v + 4241), 0.3f);
        Add(SoundId.Explosion, 3, v => Blast("Explosion", 2.2f, 1f, 101 * v + 8123), 0.6f);
        Add(SoundId.BuildingDown, 1, _ => Blast("BuildingDown", 3.6f, 1.6f, 6151), 0.3f);
        Add(SoundId.Place, 1, _ => Place());
        Add(SoundId.Work, 1, _ => Work());
        Add(SoundId.Complete, 1, _ => Chime("Complete", [587.3f, 880f], 0.16f, 0.62f));
        Add(SoundId.Produce, 1, _ => Produce());
        Add(SoundId.Select, 1, _ => Blip("Select", 1320f, 1760f, 0.09f, 0.35f));
        Add(SoundId.Order, 1, _ => Blip("Order", 880f, 660f, 0.12f, 0.5f));
        Add(SoundId.Attack, 1, _ => AttackCall());
        Add(SoundId.Deny, 1, _ => Deny());
        Add(SoundId.Click, 1, _ => Tick());
        Add(SoundId.Screen, 1, _ => Swoosh());
        Add(SoundId.PowerAlarm, 1, _ => Klaxon());
        Add(SoundId.RadarPing, 1, _ => Ping());
        Add(SoundId.EngineBed, 1, _ => EngineBed());
        Add(SoundId.Wind, 1, _ => Wind());
        Add(SoundId.Missile, 3, v => Missile(113 * v + 2903), 0.5f);
        Add(SoundId.Alert, 1, _ => AlertCall());
        Add(SoundId.Credits, 1, _ => Coins());
        // Here the take also sets the number and spacing of the chirps, not just the seed.
        Add(SoundId.Bird, 3, v => Bird(211 * v + 3907, v));
        Add(SoundId.DistantBattle, 1, _ => Rumble());
        Add(SoundId.Flak, 3, v => Flak(79 * v + 6211), 0.45f);
        Add(SoundId.RotorBed, 1, _ => RotorBed());
        Add(SoundId.TitleImpact, 1, _ => Blast("TitleImpact", 3.2f, 1.8f, 4409));
        Add(SoundId.ShellWhistle, 1, _ => Whistle());
        Add(SoundId.JetPass, 1, _ => JetRoar());
        return jobs;
    }
}
