// Sound files for tests that need one.
#pragma once

#include <cmath>
#include <string>
#include <vorbis/vorbisenc.h>

// A quiet tone of so many milliseconds.
inline std::string tone(int milliseconds) {
    vorbis_info info;
    vorbis_info_init(&info);
    vorbis_encode_init_vbr(&info, 1, 44100, 0.1f);
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_analysis_init(&state, &info);
    vorbis_block block;
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);
    ogg_packet packets[3], packet;
    ogg_page page;
    std::string file;
    auto keep = [&] { file.append((char*)page.header, page.header_len).append((char*)page.body, page.body_len); };
    vorbis_analysis_headerout(&state, &comment, &packets[0], &packets[1], &packets[2]);
    for (ogg_packet& header : packets) ogg_stream_packetin(&stream, &header);
    while (ogg_stream_flush(&stream, &page)) keep();
    int samples = 44100 * milliseconds / 1000;
    float* left = vorbis_analysis_buffer(&state, samples)[0];
    for (int i = 0; i < samples; i++) left[i] = 0.1f * std::sin(i * 0.05f);
    vorbis_analysis_wrote(&state, samples);
    vorbis_analysis_wrote(&state, 0);
    while (vorbis_analysis_blockout(&state, &block) == 1) {
        vorbis_analysis(&block, nullptr);
        vorbis_bitrate_addblock(&block);
        while (vorbis_bitrate_flushpacket(&state, &packet)) {
            ogg_stream_packetin(&stream, &packet);
            while (ogg_stream_pageout(&stream, &page)) keep();
        }
    }
    while (ogg_stream_flush(&stream, &page)) keep();
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return file;
}
