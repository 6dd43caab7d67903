using System.ComponentModel;
using System.Diagnostics;

namespace NV.Baker;

/// <summary>A running festival that takes one command after another.</summary>
sealed class Festival : IDisposable
{
    const string End = "nv-end";

    static readonly TimeSpan _longestWait = TimeSpan.FromMinutes(1);

    /// <summary>
    /// nv_say speaks at a speed (1 is the voice's own) into a file of plain 16-bit samples, and prints a line for each token: as written,
    /// start, end. Phones are spoken by way of a made-up word, which nv_define defines. Output is sent only when its file is closed.
    /// </summary>
    const string Commands = """
        (voice_cmu_us_slt_arctic_hts)
        (define (nv_times token start end words)
          (cond
            ((null words) (if (> end 0) (format nv_output "%s\t%f\t%f\n" (item.name token) start end)))
            ((equal? 0 (item.feat (car words) 'word_end)) (nv_times token start end (cdr words)))
            (t (nv_times token (if (> end 0) start (item.feat (car words) 'word_start)) (item.feat (car words) 'word_end) (cdr words)))))
        (define (nv_end)
          (set! nv_output (fopen "/dev/stdout" "w"))
          (format nv_output "nv-end\n")
          (fclose nv_output))
        (define (nv_say text speed file)
          (set! hts_engine_params (append cmu_us_slt_arctic_hts::hts_engine_params (list (list "-r" speed))))
          (set! nv_output (fopen "/dev/stdout" "w"))
          (let ((spoken (SynthText text)))
            (utt.save.wave spoken file 'raw)
            (mapcar (lambda (token) (nv_times token 0 0 (item.daughters token))) (utt.relation.items spoken 'Token)))
          (fclose nv_output))
        (define (nv_define word phones) (lex.add.entry (list word nil (list (list phones 1)))))
        """;

    readonly Process _process;
    string _complaint = "";

    public Festival()
    {
        var start = new ProcessStartInfo("festival", ["--pipe"])
        {
            RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true,
        };
        try { _process = Process.Start(start)!; }
        catch (Win32Exception exception) { throw new InvalidOperationException("English speech needs festival: ./needs installs it.",
            exception); }
        _process.ErrorDataReceived += (_, line) => _complaint = line.Data ?? _complaint;
        _process.BeginErrorReadLine();
        _process.StandardInput.WriteLine(Commands);
    }

    /// <summary>What the command printed.</summary>
    public List<string> Run(string command)
    {
        _process.StandardInput.WriteLine(command);
        _process.StandardInput.WriteLine("(nv_end)");
        _process.StandardInput.Flush();
        var lines = new List<string>();
        using var patience = new System.Threading.Timer(_ => _process.Kill(), null, _longestWait, Timeout.InfiniteTimeSpan);
        while (true)
        {
            var line = _process.StandardOutput.ReadLine()
                ?? throw new InvalidOperationException($"festival ended: {_complaint}");
            if (line == End) return lines;
            lines.Add(line);
        }
    }

    public void Dispose()
    {
        if (!_process.HasExited) _process.Kill();
        _process.Dispose();
    }
}
