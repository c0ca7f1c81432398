namespace Drovnik;

public partial class SampleBank
{
    public static AudioBus BusOf(SoundId id) => SoundRule.Of(id).Bus;
    public static bool IsLoop(SoundId id) => SoundRule.Of(id).Loop;
}
